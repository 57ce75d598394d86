import type { Component } from 'vue'

/** How the shell shows a page. */
export interface PageSettings {
  title?: string
  /** The text in its title bar, where it differs from `title`. */
  heading?: string
  /** The shell draws the title bar. Other pages draw their own, if they have one. */
  titleBar?: boolean
  barColor?: string
  /** Its position in the tab bar, from 0. */
  tab?: number
  /** A back press on it leaves the app. */
  quits?: boolean
  /** Can be pulled down to refresh: see `whenPulledDown`. */
  pullDown?: boolean
  /** The page below stays visible behind it. */
  overlay?: boolean
  landscape?: boolean
  /** No skeleton while it loads, for a page that is filled by a map, a video or a picture. */
  noSkeleton?: boolean
  /** False where the page itself never scrolls. */
  scrolls?: boolean
  /** How many pixels before its end the page reports that the bottom is reached. */
  bottomDistance?: number
  animation?: 'none' | 'fade'
}

export type PageTable = Readonly<Record<string, PageSettings>>
export type LoadComponent = () => Promise<{ default: Component }>

export interface PageSource {
  /** The pages that are part of the initial code. */
  table: PageTable
  first: Readonly<Record<string, Component>>
  /** All pages. */
  loadTable(): Promise<PageTable>
  /** The code of any other page, or nothing for a page that isn't there. */
  load(route: string): Promise<{ default: Component } | undefined>
}

/** One of the pages that the bar at the bottom switches between. */
export interface TabEntry { route: string; text: string; icon: string; chosenIcon: string }
