import { LineChart, PieChart } from 'echarts/charts'
import { GridComponent, TooltipComponent } from 'echarts/components'
import { init, use } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'

// Only the parts of the chart library that the app uses. Import this file dynamically: most pages have no chart.
use([LineChart, PieChart, GridComponent, TooltipComponent, CanvasRenderer])

export { init }
