export default [{ data: { type: 'vip', selectedOption: { label: '一年会员', price: 398, membership_plan_code: 'YEAR' } } }]
