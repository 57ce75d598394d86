/**
 * Two query objects holding the same camera as JSON, with status 1 and 0.
 */
const camera = { id: 8001, title: '弓家塔煤矿路口', status: 1, device_type: 'AI摄像头', address: '/sample/media/camera/8001.m3u8', memo: '10.20.1.16' }

export default [{ data: JSON.stringify(camera) }, { data: JSON.stringify({ ...camera, status: 0 }) }]
