export default [
  { name: '块煤' },
  { name: '块煤', searchSource: 'home' },
  { product_type: '块煤', page_name: '好煤', coal_type: '精煤', grade: '优等' },
  { product_type: '焦煤' },
]
