/** A place where the platform can be visited. */
export interface Storefront {
  id: number
  storefront_img_url: string
  storefront_name: string
  /** The back end spells it so. */
  storefront_adress: string
  phone: string
  latitude: number | string
  longitude: number | string
}
