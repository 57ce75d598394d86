import project from '../package.json' with { type: 'json' }

/** As the build names them: "chrome103". */
export const oldestBrowsers = project.browserslist.map(browser => browser.replace(' ', ''))
