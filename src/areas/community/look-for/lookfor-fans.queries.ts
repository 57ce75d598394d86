/**
 * One query for each tab, both with the same company.
 */
export default [{ tab: '关注', user_company_id: 2003 }, { tab: '粉丝', user_company_id: 2003 }]
