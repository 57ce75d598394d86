import { freightNetworkApi } from '@/api/freight-network'
import type { ZurSource } from '@/api/records/trucking'
import type { ResponseWithMessage } from '@/api/types'
import { emit } from '@/platform'
import { newSourceNo } from '@/utils/trucking'
import { UnansweredError } from './sending'
import { useIdempotentSend } from './useIdempotentSend'

declare module '@/platform/events' {
  interface AppEvents {
    /** The list of loads has to be loaded again: a load was published, or may have been. */
    'source-goods-refresh': void
  }
}

/** Publishes loads on the carriers' platform. `build` fails with a text for the user when something is missing. */
export function useSourcePublishing() {
  const publish = useIdempotentSend({
    send: ({ source, ...load }: ZurSource, id) => freightNetworkApi.addZurSource({ source: { ...source, sourceNo: id }, ...load }),
    newId: newSourceNo,
    keepAs: 'cargo source',
    loading: '加载中...',
    done: '发布成功',
    failureText: '发布失败，请重试',
    unclear: '发布结果待核实，请先在货源列表核实',
  })
  return async (build: (sourceNo: string) => ZurSource): Promise<ResponseWithMessage<unknown>> => {
    try {
      return await publish(build(''))
    }
    catch (error) {
      if (error instanceof UnansweredError)
        emit('source-goods-refresh')
      throw error
    }
  }
}
