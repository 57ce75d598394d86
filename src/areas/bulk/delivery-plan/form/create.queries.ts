/**
 * Two sets of parameters, keyed `id` and `plan_id`, and a phone number.
 */
export default [{ id: 103 }, { plan_id: 3 }]
export const phone = '13800000004'
