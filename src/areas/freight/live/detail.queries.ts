/**
 * Two query objects: a camera as JSON, and text that can't be parsed.
 */
const camera = { id: 8002, title: '曹羊线', status: 1, address: `/sample/media/camera/8002.m3u8` }

export default [{ data: JSON.stringify(camera) }, { data: '{' }]
