import { computed, reactive, ref } from 'vue'
import type { StatementRequest } from '@/api/freight-network'
import { freightNetworkApi } from '@/api/freight-network'
import type { InvoiceStatement } from '@/api/records/freight-network'
import type { ApiResponse } from '@/api/types'
import { toHalfWidth } from '@/blocks/forms/filtered-input/typed-text'
import { failureText } from '@/blocks/pages/failure-text'
import { beforeSending } from '@/composables/before-sending'
import { useBusy } from '@/composables/useBusy'
import { useSameCompany } from '@/composables/useUser'
import type { Problem } from '@/platform'
import { abortIfPageLeft, ask, persistStored, readStored, signedInUser, toast, usePage, whenShown } from '@/platform'
import { navigateWithQuery } from '@/utils/navigation'
import { randomHex32 } from '@/platform/random'
import { canReapplyStatement, describeRequest, findRequestProblem, maxTrips, requestIdOf, statementPendingKey } from './statement'

export const openStatement = (query: { id: string } | { clientRequestId: string }) => navigateWithQuery('/subPackages/freight-network/invoice/detail', query)

const tell = (message: string | Problem) => toast(message, { ms: 3000 })

/** Why requests were refused, by request number. The detail page shows them instead of the advice to keep refreshing. */
export const refusals = new Map<string, string>()

async function create(request: StatementRequest) {
  const answer = await freightNetworkApi.createStatement(request).catch(() => undefined)
  refusals.set(request.clientRequestId, (answer?.ok === false && answer.msg) || '')
  return answer
}

/**
 * Requests the invoices of some trips. The number of the request is stored before it is sent, and kept until the request has been
 * found by this number.
 */
export function useApplication(reload: () => void) {
  const { query } = usePage<'retryId'>()

  /** A reactive set, so that selecting a trip renders only its own row again, even among hundreds. */
  const ticked = reactive(new Set<string>())
  const chosen = computed({
    get: () => [...ticked],
    set(ids) {
      ticked.clear()
      ids.forEach(id => ticked.add(id))
    },
  })
  const bank = ref({ bankName: '', bankAccount: '' })
  const pending = ref('')
  /** Id of a rejected request that is to be submitted again. */
  let reapplied = query.retryId ?? ''
  const reapplies = ref(false)
  const isPreparing = ref(false)
  const reapplyError = ref('')
  const identity = computed(() => ({ pending: pending.value, reapplies: reapplies.value }))

  const { busy, run } = useBusy()
  const requireSameCompany = useSameCompany()

  /** The rejected request, if it can still be submitted again. */
  const readReapplied = ({ ok, data }: ApiResponse<InvoiceStatement | undefined>) =>
    ok && data && String(data.id) === reapplied && canReapplyStatement(data) ? data : undefined

  async function prepare() {
    if (isPreparing.value || pending.value)
      return
    isPreparing.value = true
    reapplyError.value = ''
    try {
      const answer = await freightNetworkApi.prepareStatementReapply(reapplied)
      const statement = readReapplied(answer)
      if (!statement)
        throw new Error(answer.msg && !answer.ok ? answer.msg : '该结算单当前不可重新申请')
      const { trafficOrderIds, receiver } = statement
      chosen.value = Array.isArray(trafficOrderIds) ? trafficOrderIds.map(String) : []
      bank.value = { bankName: receiver?.bankName ?? '', bankAccount: receiver?.bankAccount ?? '' }
      reapplies.value = true
    }
    catch (error) {
      reapplyError.value = failureText(error, '原结算单不可重新申请')
    }
    finally {
      isPreparing.value = false
    }
  }

  whenShown(() => {
    if (!signedInUser())
      return tell('登录资料读取失败，请重新登录')
    pending.value = readStored(statementPendingKey(signedInUser())) ?? ''
    if (reapplied && !reapplies.value && !pending.value)
      void prepare().then(reload)
  })

  /** Returns false if the number can't be stored. Then nothing may be sent. */
  const storeNumber = (clientRequestId: string) => Boolean(signedInUser()) && persistStored(statementPendingKey(signedInUser()), clientRequestId)

  const unsent = '申请未发送，请检查登录状态和本地存储后重试'

  const submit = () => run(async () => {
    if (isPreparing.value || reapplyError.value)
      return
    const request = {
      clientRequestId: requestIdOf(identity.value, randomHex32),
      trafficOrderIds: [...chosen.value],
      bankName: bank.value.bankName.trim(),
      bankAccount: toHalfWidth(bank.value.bankAccount).trim(),
    }
    const problem = findRequestProblem(request)
    if (problem)
      return tell(problem)
    const { title, text } = describeRequest(identity.value, chosen.value.length)
    if (await ask({ title, text }) !== 'yes')
      return
    await abortIfPageLeft(requireSameCompany()) // the trips on the page belong to the company for which it was opened
    if (reapplies.value) {
      const answer = await abortIfPageLeft(beforeSending(freightNetworkApi.prepareStatementReapply(reapplied).catch(() => undefined)))
      if (!answer)
        return tell(unsent)
      if (!readReapplied(answer))
        return tell(answer.msg && !answer.ok ? answer.msg : '原结算单状态已变化，请返回详情核实')
    }
    if (!storeNumber(request.clientRequestId))
      return tell(unsent)
    pending.value = request.clientRequestId
    reapplies.value = false
    reapplied = ''
    chosen.value = []
    const answer = await abortIfPageLeft(create(request))
    if (answer && !answer.ok)
      tell(answer.msg || '申请未完成，请查看原申请')
    await openStatement({ clientRequestId: request.clientRequestId })
  })

  return {
    chosen,
    isTicked: (id: string) => ticked.has(id),
    bank,
    pending,
    reapplies,
    isPreparing,
    reapplyError,
    isSubmitting: busy,
    button: computed(() => describeRequest(identity.value, 0).button),
    submit,
    toggle(id: string) {
      if (ticked.delete(id))
        return
      if (ticked.size >= maxTrips)
        tell(`单次最多选择${maxTrips}张运单`)
      else
        ticked.add(id)
    },
    /** Unselects trips that already belong to a request. */
    release(ids: readonly string[]) {
      ids.forEach(id => ticked.delete(id))
    },
  }
}
