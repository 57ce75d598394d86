import { imageCdnBase, shareWebBase } from '@/settings'
import { showShareSheet } from './'

/** Offers a page of quotations: the web page for the moments, the mini program's page for a friend. */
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
