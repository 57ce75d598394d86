/**
 * Two sample queries: a membership with a plan code, and a certification.
 */
export default [{ data: { type: 'vip', id: 1, price: 398, membership_plan_code: 'CONTINUOUS_YEAR' } }, { data: { type: 'certified', id: 2003, price: 600 } }]
