export default [0, 1, 2, 3, 'none'].map(tabCurrent => ({ tabCurrent }))
