/**
 * Two parameter sets, each pairing a title with an id.
 */
export default [{ title: '进行中', id: 7303 }, { title: '已取消', id: 7302 }]
