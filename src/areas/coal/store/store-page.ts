/*
 * Builds the address of a store's page and the content for sharing that store. Both addresses
 * carry the same data about the user, but only the page's address has a `token` parameter.
 */
import type { UserInfo } from '@/api/records/user'
import { isSecureAddress } from '@/api/secure-address'
import { appEnvironment, imageCdnBase, ossBaseUrl, shareWebBase, storePageAddress } from '@/settings'
import { addQuery } from '@/utils/url'

export interface StoreMessage {
  type?: string
  data?: { name?: string; icon?: string }
}

/**
 * Without a user or a company, the values are empty strings, so the parameters are the same for
 * every visitor.
 */
const buyerParams = (user?: UserInfo) => ({
  buyer_user_id: user?.id ?? '',
  buyer_current_company_name: user?.buyerCompany?.company_name ?? '',
  buyer_current_company_icon: user?.buyerCompany?.head_pic ?? '',
  buyer_current_company_id: user?.buyerCompany?.id ?? '',
  env_flag: appEnvironment,
})

/** The URL of the store's page, with the visitor's data. Contains the token only if the address is secure. */
export const storeAddress = (seller_id: string, user?: UserInfo, token = ''): string =>
  addQuery(storePageAddress, { seller_id, token: isSecureAddress(storePageAddress) ? token : '', ...buyerParams(user) })

/**
 * `icon` is appended to `ossBaseUrl` without a separator, so one of the two has to bring the
 * slash. Without an icon, the default picture is used.
 */
export const describeStoreShare = (seller_id: string, user: UserInfo | undefined, { name, icon }: NonNullable<StoreMessage['data']>) => ({
  title: name,
  summary: '刚刚在Kalvora看到一个不错的店铺，煤质挺好价格挺便宜，快来看看~',
  imageUrl: icon ? ossBaseUrl + icon : `${imageCdnBase}img/default-user-head-img.jpg`,
  href: addQuery(`${shareWebBase}/#/pages/store/storeH5`, { seller_id, ...buyerParams(user), type: 'share' }),
})
