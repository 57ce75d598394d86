import { freightNetworkApi } from '@/api/freight-network'
import type { ZurSource } from '@/api/records/trucking'
import { isRefused } from '@/api/request-transport'
import type { ApiResponse } from '@/api/types'
import { emit, readStored, removeStored, signedInUser, toastAndStop, withMask, writeStored } from '@/platform'
import { newSourceNo } from '@/utils/trucking'

declare module '@/platform/events' {
  interface AppEvents {
    /** A load was published on the carriers' platform, or may have been. */
    'source-goods-refresh': void
  }
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** The number of a load that this user has sent and heard nothing of. It outlives another user's visit, or it would stand there twice. */
    [key: `zurSourcePending:${string}`]: string
  }
}

/**
 * Publishes loads on the carriers' platform. One that got no answer keeps its number until there is one, also when the app
 * was closed, so that it never stands there twice. `build` fails with a text for the user when something is missing.
 */
export function useSourcePublishing() {
  return async (build: (sourceNo: string) => ZurSource): Promise<ApiResponse<unknown>> => {
    const key = `zurSourcePending:${signedInUser()}` as const
    const source = build(readStored(key) ?? newSourceNo())
    writeStored(key, source.source.sourceNo) // before it leaves
    try {
      const answer = await withMask('加载中...', () => freightNetworkApi.addZurSource(source), { blocks: true })
      removeStored(key)
      return answer
    }
    catch (error) {
      if (isRefused(error))
        throw error
      emit('source-goods-refresh')
      toastAndStop('发布结果待核实，请先在货源列表核实')
    }
  }
}
