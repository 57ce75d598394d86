import { freightNetworkApi } from '@/api/freight-network'
import type { ZurSource } from '@/api/records/trucking'
import { RequestError } from '@/api/request-transport'
import type { ApiResponse } from '@/api/types'
import { emit, toastAndStop, withMask } from '@/platform'
import { newSourceNo } from '@/utils/trucking'

declare module '@/platform/events' {
  interface AppEvents {
    /** A load was published on the carriers' platform, or may have been. */
    'source-goods-refresh': void
  }
}

/**
 * Publishes loads on the carriers' platform. One that got no answer keeps its number until there is one, so that it never
 * stands there twice. `build` fails with a text for the user when something is missing.
 */
export function useSourcePublishing() {
  let unanswered: string | undefined
  return async (build: (sourceNo: string) => ZurSource): Promise<ApiResponse<unknown>> => {
    const source = build(unanswered ?? newSourceNo())
    unanswered = source.source.sourceNo
    try {
      const answer = await withMask('加载中...', () => freightNetworkApi.addZurSource(source))
      unanswered = undefined
      return answer
    }
    catch (error) {
      if (!(error instanceof RequestError))
        throw error
      emit('source-goods-refresh')
      toastAndStop('发布结果待核实，请先在货源列表核实')
    }
  }
}
