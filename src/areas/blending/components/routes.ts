const folder = '/subPackages/package-three/coal-blending-new'

export const blendingPages = { demand: `${folder}/demand`, have: `${folder}/ai-calculator-have` } as const
export const blendingRestoreRoutes = { demand: `${blendingPages.demand}?restoreDraft=1`, have: `${blendingPages.have}?restoreDraft=1` } as const
export const blendingReadonlyRoutes = { demand: `${blendingPages.demand}?viewMode=recordReadonly`, have: `${blendingPages.have}?viewMode=recordReadonly` } as const

export const chooseSourcePage = `${folder}/choose-coal-source`
export const ownSourcePage = `${folder}/indicator-entry-coal-source`
export const platformSourcePage = `${folder}/platform-coal-source`
