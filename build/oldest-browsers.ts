import project from '../package.json' with { type: 'json' }

/** The oldest supported browsers, written as the build needs them: "chrome103". */
export const oldestBrowsers = project.browserslist.map(browser => browser.replace(' ', ''))
