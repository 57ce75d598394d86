/** The paths of icon files. Most templates use icon components instead. */
export const backIconPath = './static/icons/back.svg'
export const closeIconPath = './static/icons/close.svg'
export const rightArrowIconPath = './static/icons/right-arrow.svg'
export const defaultAvatarPath = './static/icons/avatar.svg'
export const shareIconPath = './static/quotation/icon-fenxiang.png'
