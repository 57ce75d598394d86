import type { WeatherForecastDay } from '@/api/records/home'
import { day } from '../../clock'
import { answer, get, visitor } from '../../portal'
import { Random } from '../../random'

/** Usual temperatures by day and by night in each month, in Ordos. */
const months = [[-5, -16], [0, -11], [8, -5], [17, 3], [23, 9], [27, 14], [29, 17], [26, 15], [21, 9], [14, 2], [4, -7], [-3, -14]] as const

const skies = [
  { text: '晴', icon: 'sunny', background: 'linear-gradient(135deg, #4a9df8, #8ecbff)' },
  { text: '多云', icon: 'cloudy', background: 'linear-gradient(135deg, #6b9bd1, #a9c6e6)' },
  { text: '阴', icon: 'overcast', background: 'linear-gradient(135deg, #7d8ea3, #b3bfcd)' },
  { text: '小雨', icon: 'rain', background: 'linear-gradient(135deg, #4f6f96, #8aa6c4)' },
  { text: '小雪', icon: 'snow', background: 'linear-gradient(135deg, #7fa3c9, #cfdeee)' },
  { text: '扬沙', icon: 'sand', background: 'linear-gradient(135deg, #c79b5c, #e6cb9c)' },
]

function weatherOf(date: string): WeatherForecastDay {
  const random = new Random(`weather ${date}`)
  const time = new Date(`${date}T12:00:00`)
  const [high, low] = months[time.getMonth()]!
  const roll = random.next()
  const wet = high < 4 ? 4 : time.getMonth() < 5 && roll > 0.93 ? 5 : 3
  const sky = skies[roll < 0.5 ? 0 : roll < 0.72 ? 1 : roll < 0.84 ? 2 : wet]!
  const shift = random.whole(-3, 3)
  return {
    date,
    week: time.getDay() || 7,
    dayweather: sky.text,
    daytemp: high + shift,
    nighttemp: low + shift + random.whole(-1, 1),
    dayweatherUrl: `weather/${sky.icon}.png`,
    dayweatherUrlBig: `weather/${sky.icon}-big.png`,
    backgroundImage: sky.background,
  }
}

get('/gao_de_map/get_weather_info', visitor(() =>
  answer({ city: '鄂尔多斯市', forecast: [0, 1, 2, 3].map(ahead => weatherOf(day(ahead))) })))
