const product = { id: 10032, product_id: 10032, blockType: '大块', startAdress: '准格尔', one_vote_price: 680, two_vote_price: 755 }

/** With and without a place to which the coal would go, and an empty link. */
export default [{ data: { ...product, endAdress: '河北省唐山市曹妃甸区', location: true } }, { data: { ...product, endAdress: '', location: false } }, {}]
