import type { Component } from 'vue'

/** How the shell shows a page. */
export interface PageSettings {
  title?: string
  /** The shell draws the title bar; all other pages draw their own. */
  systemBar?: boolean
  barColor?: string
  /** Its place in the tab bar. */
  tab?: number
  /** A back press on it leaves the app. */
  quits?: boolean
  /** Can be pulled down to refresh: see `whenPulledDown`. */
  pullDown?: boolean
  /** The page below stays visible behind it. */
  overlay?: boolean
  landscape?: boolean
  /** False where the page itself never scrolls. */
  scrolls?: boolean
  /** How many pixels before its end the page reports that the bottom is reached. */
  bottomDistance?: number
  animation?: 'none' | 'fade'
}

export type PageTable = Readonly<Record<string, PageSettings>>
export type LoadComponent = () => Promise<{ default: Component }>

export interface PageSource {
  table: PageTable
  /** The code of a page, or nothing for a page that isn't there. */
  find(route: string): LoadComponent | undefined
}

/** An address with or without a leading "/" as its route and its query, each value decoded once. */
export function readAddress(address: string): { route: string; query: Record<string, string> } {
  const [path = '', ...rest] = address.replace(/^\//, '').split('?')
  const query: Record<string, string> = {}
  for (const pair of rest.join('?').split('&')) {
    const [name = '', ...value] = pair.split('=')
    if (name)
      query[decode(name)] = decode(value.join('='))
  }
  return { route: path, query }
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  }
  catch {
    return text
  }
}

function readJson(text: string | undefined): unknown {
  if (!text)
    return undefined
  for (const candidate of [text, decode(text)]) {
    try {
      return JSON.parse(candidate)
    }
    catch {}
  }
}

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null && !Array.isArray(value)

/** The record that a query value holds, or nothing. Its fields come from outside: they may be missing or hostile. */
export function readJsonQuery<T extends object>(text: string | undefined): Partial<T> | undefined {
  const value = readJson(text)
  return isRecord(value) ? value as Partial<T> : undefined
}

/** The records of the list that a query value holds, or none. */
export function readJsonList<T extends object>(text: string | undefined): Partial<T>[] {
  const value = readJson(text)
  return Array.isArray(value) ? value.filter(isRecord) as Partial<T>[] : []
}

/** One of the pages that the bar at the bottom switches between. */
export interface TabEntry { route: string; text: string; icon: string; chosenIcon: string }
