export default [{ src: '/sample/media/video/fire-1.mp4' }]
