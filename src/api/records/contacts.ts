/** A contact person in the platform's sales or service. */
export interface SalesContact {
  title: string
  /** The contact's name. */
  label?: string
  /** A full URL. */
  icon?: string
  phone: string
  call_desc?: string
  desc?: string
  /** Picture of the contact's WeChat code. */
  url?: string
}

/** A contact person whom buyers can add in WeChat. */
export type CoalManagerItem = Pick<SalesContact, 'title' | 'label' | 'icon' | 'desc' | 'url'>

export interface ContactGroup {
  粉煤销售?: SalesContact
  块煤销售?: SalesContact[]
  物流调车?: SalesContact[]
  /** The keys are names, or "官方客服". */
  销售客服?: Record<string, SalesContact>
}
