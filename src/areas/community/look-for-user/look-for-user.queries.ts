/**
 * Two queries for user pages: a company, and an individual's store without `company_type` and
 * `vip_company`.
 */
const own = { userId: 1003, userName: '周启明', userImg: 'face/周启明-1003.png', company_name: '鄂尔多斯市禾嶂能源有限公司', self_support: '企业', company_type: '认证企业', vip_company: '已认证', user_company_id: 2003 }

export default [own, { userId: 1013, userName: '邓玉洁', userImg: 'face/邓玉洁-1013.png', company_name: '钧砺煤炭店', self_support: '个人', user_company_id: 2013 }]
