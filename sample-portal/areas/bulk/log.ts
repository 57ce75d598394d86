/*
 * Returns the log of one plan, settlement or load. history takes the lookup and yields the
 * handler, which gives the same refusal for an unknown id and for a deal that isn't the caller's.
 */
import { answer, get, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { isOwn } from './workflow'
import type { Deal } from './workflow'
import { loads } from './loads'
import { plans } from './plans'
import { settlements } from './settlements'

const history = (find: (id: unknown) => Deal | undefined) => (call: UserCall) => {
  const deal = find(call.query.id)
  return deal && isOwn(call)(deal) ? answer(deal.log) : refuse('记录不存在')
}

/** For plans and settlements, which never have the same id. */
get('/bulk_operation_log/get_bulk_plan_log_list', history(id => plans.get(id) ?? settlements.get(id)))
get('/bulk_operation_log/get_bulk_detailed_log_list', history(loads.get))
