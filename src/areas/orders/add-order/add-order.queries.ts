const address = { id: 20030, buyer_org: '田贵生', buyer_phone: '15400000000', region: '河北省唐山市曹妃甸区', address: '工业区钢厂东路12号料场' }
const coal = { id: 100811, product_type: '块煤', goods_show_name: '格尔漠干选中块 6200大卡 精煤', settlement_mode: '两票', physical_virtual: true, calorific_value: 6200, goods_price: 855, address: '内蒙古自治区鄂尔多斯市伊金霍洛旗格尔漠工业广场', picture_product_urls: 'coal/lump-middle-100811.jpg' }
const map = { id: 20006, product_type: '地图', goods_show_name: '煤矿分布电子地图 年度授权', physical_virtual: false, goods_price: 199, picture_product_urls: 'map/phone-1.jpg' }

/** Coal with a delivery address, a map report with a phone number, and a link that was cut off. */
export default [
  { data: coal, address, carNum: 3 },
  { data: map, carNum: 1, wxPhone: '13800000003' },
  { data: '{"id":100811,"goods_' },
]
