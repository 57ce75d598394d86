export default [{}, { retryId: 73002 }]
