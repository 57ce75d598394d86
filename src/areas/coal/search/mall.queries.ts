export default [{}, { name: '神木', chooseIndex: '1' }, { product_type: '焦煤' }]
