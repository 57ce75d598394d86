/**
 * Two query objects, one with two cities and one empty.
 */
export default [{ list: ['石家庄', '临沂'] }, {}]
