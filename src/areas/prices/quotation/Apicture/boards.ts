import { quotationApi } from '@/api/quotation'

/** The boards that the back end draws as one picture each. */
export const pictureBoards = [
  { name: '块煤', load: quotationApi.getkuaiPriceList },
  { name: '原粉煤', load: quotationApi.getGeneral },
  { name: '坑口', load: quotationApi.getPriceIndexQuotePicture },
  { name: '疆煤', load: quotationApi.getXjQuotePicture },
  { name: '籽煤', load: quotationApi.getlumpList },
  { name: '运价', load: quotationApi.getFreightRates },
  { name: '神华外购', load: quotationApi.getShenhuaImg },
  { name: '港口', load: quotationApi.getGangkouImg },
] as const

export type PictureBoard = (typeof pictureBoards)[number]
