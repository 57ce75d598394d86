/**
 * Queries for mines and yards, with `search` true, false or left out.
 */
export default [
  { coaltype: '煤矿', id: 1002 },
  { coaltype: '煤矿', id: 1003, search: false },
  { coaltype: '煤厂', id: 2001, search: true },
  { coaltype: '煤厂', id: 2023 },
  { coaltype: '煤矿', id: 1 },
]
