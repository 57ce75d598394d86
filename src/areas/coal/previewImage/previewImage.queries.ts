const imgs = [1, 2, 3].map(number => `sample/media/report/${number}.jpg`)

export default [{ imgs, current: imgs[1] }]
