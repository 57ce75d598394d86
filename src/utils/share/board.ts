import { imageCdnBase, shareWebBase } from '@/settings'
import { showShareSheet } from '.'

/** Shares a board of prices or rates: the web page for everybody, the mini program's own page for a friend. */
export const shareBoard = (route: string, miniUrl = `/${route}`): Promise<void> => showShareSheet({
  href: `${shareWebBase}/#/${route}`,
  miniUrl,
  imageUrl: `${imageCdnBase}quotation/share.png`,
  imageMiniUrl: `${imageCdnBase}quotation/share-mini.png`,
}, 'quotation')
