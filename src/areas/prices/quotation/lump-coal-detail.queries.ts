const product = { id: 10032, product_id: 10032, blockType: '大块', startAdress: '准格尔', one_vote_price: 680, two_vote_price: 755 }

/** With and without a delivery address, and a link without data. */
export default [{ data: { ...product, endAdress: '河北省唐山市曹妃甸区', location: true } }, { data: { ...product, endAdress: '', location: false } }, {}]
