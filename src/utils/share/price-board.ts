import { imageCdnBase, shareWebBase } from '@/settings'
import { showShareSheet } from './'

/** Shares a quotation page: as a web page on Moments, or as a page of the mini program with a friend. */
export function shareQuotationPage(page: string, picture: string, type = 'quotation', texts: { title?: string; summary?: string; imageMiniUrl?: string } = {}): Promise<void> {
  const image = imageCdnBase + picture
  return showShareSheet({
    href: `${shareWebBase}/#/${page}`,
    miniUrl: `/subPackages/package-three/${page.replace('pages/', '')}`,
    imageUrl: image,
    imageMiniUrl: image,
    ...texts,
  }, type)
}
