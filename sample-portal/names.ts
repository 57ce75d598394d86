/**
 * Invented names of people and companies. The cities in them are real.
 * Generated mobile numbers begin with 154, which no carrier has given out, so that nobody's phone rings.
 */
import type { Random } from './random'

const surnames = [...'王李张刘陈杨赵黄周吴徐孙马朱胡郭何高林罗郑梁谢宋唐许韩冯邓曹彭曾肖田董潘袁蔡蒋余于杜叶程魏苏吕丁任姚卢白贺薛雷乔折']
const maleNames = ['建军', '志强', '海龙', '永胜', '占林', '文斌', '振国', '小兵', '学峰', '利平', '宏伟', '二虎', '守业', '三娃', '光明', '云飞', '继宏', '凯', '磊', '军', '浩然', '子豪', '鹏程', '东升', '贵生', '长河', '亚东', '保平', '根旺', '向阳']
const femaleNames = ['秀兰', '丽娟', '晓燕', '红霞', '雪梅', '艳芳', '静怡', '慧敏', '桂花', '雅琴', '婷', '佳欣', '思雨', '玉洁', '彩霞', '春花']

export const personName = (random: Random) =>
  random.pick(surnames) + random.pick(random.chance(0.72) ? maleNames : femaleNames)

const womensCharacters = /[丽佳倩兰凤卉妍娇娜娟娥婉婷媛嫣怡慧敏晴梅欣洁淑清燕玉玲珍琳琴瑶真秀红艳芝芬芳芸花英茜莉莎莲菊萍蓉薇虹蝶雅雨雪霞静颖香黛彩]/

/** For faces and identity cards. Names that aren't listed above are judged by their characters. */
export function isWoman(name: string): boolean {
  const given = name.slice(1)
  return femaleNames.includes(given) || (womensCharacters.test(given) && !maleNames.includes(given))
}

export const driverName = (random: Random) => random.pick(surnames) + random.pick(maleNames)

export const mobileNumber = (random: Random) => `154${random.digits(8)}`

/** The distinctive part of a company's name. */
export const brandNames: readonly string[] = [
  '朔澜',
  '恒砺',
  '岱煊',
  '塬禾',
  '煜岭',
  '澄朔',
  '砺晟',
  '榆泽川',
  '岚晟',
  '桦屹',
  '漠澜',
  '禾峁',
  '昱塬',
  '钧砺',
  '峪晗',
  '苍屹',
  '泽砺',
  '嵘晟',
  '沁塬',
  '川煜',
  '晗岳',
  '朗砺',
  '霁塬',
  '岩昱',
  '沐峪',
  '屹澄',
  '璟岱',
  '煦川',
  '旻岳',
  '凌塬',
  '皓砺',
  '穆岚',
  '辰峪',
  '翊川',
  '衡岱',
  '骁塬',
  '昀砺',
  '澈岭',
  '尧晗',
  '畅塬',
]

type Trade = '煤炭运销' | '洗选煤' | '商贸' | '能源' | '物流' | '建材' | '热力' | '化工'

/** "榆林市朔澜煤炭运销有限公司" */
export const companyName = (random: Random, brand = random.pick(brandNames), city = random.pick(['鄂尔多斯市', '榆林市', '大同市', '吕梁市', '包头市']), trade: Trade = '煤炭运销') =>
  `${city}${brand}${trade}有限公司`

const plates = { 内蒙: ['蒙K', '蒙B', '蒙J'], 陕西: ['陕K', '陕A', '陕J'], 山西: ['晋B', '晋F', '晋J'], 河北: ['冀A', '冀B', '冀D'] }

/** A truck's plate, such as "蒙K38C92". */
export const plateNumber = (random: Random, region: keyof typeof plates = random.pick(['内蒙', '陕西', '陕西', '山西', '河北'])) =>
  random.pick(plates[region]) + random.digits(2) + random.pick([...'ABCDEFGHJKLMNPQRSTUVWXYZ0123456789']) + random.digits(2)
