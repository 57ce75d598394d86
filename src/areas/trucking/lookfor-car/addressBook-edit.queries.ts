/**
 * Parameter sets for adding a loading address and editing an existing one.
 */
export default [
  { type: '装货地', edit: '新增' },
  { type: '装货地', edit: '编辑', data: { id: 7501, contacts_name: '郝建军', contacts_phone: '15400002222', default_contacts: true } },
]
