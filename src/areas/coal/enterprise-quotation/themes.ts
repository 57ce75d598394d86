import { enterpriseThemeIds } from '@/settings'

export interface EnterpriseTheme {
  /** The background at the top of the page. */
  background: string
  /** The colour of the active tab. */
  tab: string
}

const theme = (angle: number, top: string, bottom: string, end: number, tab: string): EnterpriseTheme =>
  ({ background: `linear-gradient(${angle}deg, ${top} 0%, ${bottom} ${end}%)`, tab })

const defaultTheme = theme(179, '#F15B52', '#FFAD71', 100, '#f05d35')

/** In the order of `enterpriseThemeIds`. */
export const enterpriseThemes: readonly EnterpriseTheme[] = [
  theme(180, '#1B58C4', '#95C2F3', 98, '#2A67D5'),
  theme(180, '#F15B52', '#FA6A48', 100, '#D81F06'),
  theme(179, '#F15B52', '#FFAD71', 100, '#F05D35'),
  theme(180, '#E8322C', '#E77673', 100, '#D81F06'),
  theme(180, '#DE3031', '#F1B96E', 100, '#D81F06'),
  theme(180, '#71BD81', '#F6CF6F', 100, '#03741B'),
  theme(180, '#00764E', '#639684', 100, '#00764E'),
  theme(180, '#F15B52', '#FA6A48', 100, '#F15B52'),
  theme(180, '#00A159', '#37B27B', 100, '#00A159'),
  theme(180, '#E33232', '#FB7766', 100, '#E33232'),
]

export const themeOf = (id?: string): EnterpriseTheme =>
  enterpriseThemes[enterpriseThemeIds.findIndex(one => String(one) === id)] ?? defaultTheme
