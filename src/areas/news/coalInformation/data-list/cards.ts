/*
 * Defines the data cards by section, each with a title and a `load` that fetches its own data and
 * shapes it into CardContent. Many cards request an industry view by name through readView; the
 * CCI index, the port stock and the consumption of power stations have requests of their own. The
 * functions from ./metrics then turn the answers into lines or pies. The loads share no state, so
 * they can run in any order or at the same time.
 */
import { consultInfoApi } from '@/api/consult-info'
import { goodsApi } from '@/api/goods'
import type { IndustryMetricView } from '@/api/records/industry'
import type { ChartData } from '@/blocks/charts/chart'
import { normalizeChartValue } from '@/utils/chart-data'
import { unwrapOkData, unwrapOkList } from '@/utils/request-guards'
import type { PieGroup } from './metrics'
import { fiveYearLines, indexLines, pieGroups, provinceName, viewLines } from './metrics'

/** The content of a card. A card whose list has no entries says that there is no data. */
export interface CardContent {
  /**
   * Each load in `sections` fills exactly one of `lines`, `pies`, `production` and `consumption`.
   */
  lines?: ChartData
  pies?: PieGroup[]
  production?: IndustryMetricView['coalProductionSummary']
  consumption?: IndustryMetricView['commercialCoalConsumptionSummary']
  unit?: string
  /** "2025-6" */
  month?: string
}

export interface DataCard {
  title: string
  /** The label of the link to `page`. */
  more?: string
  /**
   * In `sections`, a card has either both `more` and `page` or neither.
   */
  page?: 'cci-chart' | 'port-chart' | 'coal-chart'
  load(): Promise<CardContent>
}

/**
 * Requests one view and finds it in the answer by its trimmed name; undefined if it isn't there.
 * The options are spread last, so a `viewNames` among them would replace the name in the request.
 */
async function readView(name: string, options: object = {}): Promise<IndustryMetricView | undefined> {
  const views = unwrapOkList(await consultInfoApi.getIndustryMetricCharts({ viewNames: [name], ...options }))
  return views.find(view => view.viewName?.trim() === name)
}

/**
 * Only builds the loader: nothing is requested before the card's `load` is called. If the view is
 * missing, viewLines gives empty categories and series, not an error.
 */
const linesOf = (name: string, options?: object) => async (): Promise<CardContent> => ({ lines: viewLines(await readView(name, options)) })
const country = { portName: '全国' }

export const sections: Record<string, DataCard[]> = {
  港口数据: [
    {
      title: 'CCI 5500K指数变化(元/吨)',
      more: '价格和库存数据',
      page: 'cci-chart',
      // The answer is read under the same key, 5, that was sent in `range`. If there is nothing
      // under it, indexLines falls back to an empty chart.
      load: async () => ({ lines: indexLines((await goodsApi.getDChartBase({ title: 'CCI 5500K指数变化', range: [5] }))[5]) }),
    },
    {
      title: '北方港库存变化(万吨)',
      more: '更多港口数据',
      page: 'port-chart',
      // The stock of each day is placed on the days of last year, which fiveYearLines takes as the
      // categories for all years.
      load: async () => ({ lines: fiveYearLines(unwrapOkData(await consultInfoApi.getNorthernPortsFiveYears({ northernPorts: 0 })).NORTHERN_PORTS, ({ inventory_num }) => normalizeChartValue(inventory_num, true)) }),
    },
  ],
  产能供给: [
    {
      title: '规模以上企业原煤当月产量及同比变化',
      async load() {
        const view = await readView('规模以上企业原煤产量（月）', country)
        // A missing view or summary becomes an empty list, which marks the card as one without
        // data. Undefined would leave the card without any kind of content.
        return { production: view?.coalProductionSummary ?? [], unit: view?.unit, month: view?.summaryMonth }
      },
    },
    {
      title: '规模以上企业分省区原煤当月产量分布',
      async load() {
        // The same view as in the card before, but requested with the shares of the provinces.
        // Their month comes in a field of its own, not in `summaryMonth`.
        const view = await readView('规模以上企业原煤产量（月）', { provinceDistribution: true })
        return { pies: pieGroups(view?.coalProvinceProductionDistributions, provinceName), unit: view?.unit, month: view?.provinceDistributionMonth }
      },
    },
    { title: '煤及褐煤进口量(万吨)', load: linesOf('煤及褐煤当月进口量') },
  ],
  铁路运输: [
    { title: '大秦线发运量(万吨)', load: linesOf('大秦线发运量') },
  ],
  煤炭需求: [
    {
      title: '商品煤当月消费量及同比变化',
      async load() {
        const view = await readView('商品煤消费量（月）')
        return { consumption: view?.commercialCoalConsumptionSummary ?? [], unit: view?.unit, month: view?.summaryMonth }
      },
    },
    {
      title: '商品煤分行业当月消费量分布',
      async load() {
        // The option asks for the shares of the industries. Their names are used as they are, so
        // pieGroups gets no function for shortening them.
        const view = await readView('商品煤消费量（月）', { industryDistribution: true })
        return { pies: pieGroups(view?.commercialCoalIndustryDistributions), unit: view?.unit, month: view?.industryDistributionMonth }
      },
    },
    { title: '全社会用电量(亿千瓦时)', load: linesOf('全社会用电量（月）', { ...country, seriesNames: ['当月用电量'] }) },
    {
      title: '全国二十五省电厂日耗(万吨)',
      more: '详情',
      page: 'coal-chart',
      // toFixed gives text, so 12.5 becomes "12.50". A missing value stays null.
      load: async () => ({ lines: fiveYearLines(unwrapOkData(await consultInfoApi.getElectricityGeneratingStationFiveYear()).ELECTRICITY_GENERATING, ({ consumption }) => normalizeChartValue(consumption)?.toFixed(2) ?? null) }),
    },
    { title: '规模以上企业发电量-火电(亿千瓦时)', load: linesOf('火电发电量（月）', country) },
  ],
}
