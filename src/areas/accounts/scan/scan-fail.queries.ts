/**
 * Exports one `msg`, whose comma separates title and description.
 */
export default [{ msg: '礼品卡已被领取,每张礼品卡只能领取一次' }]
