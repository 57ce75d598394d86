import { LineChart, PieChart } from 'echarts/charts'
import { GridComponent, TooltipComponent } from 'echarts/components'
import { init, use } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'

// Loaded with the first chart, with nothing but what the charts draw.
use([LineChart, PieChart, GridComponent, TooltipComponent, CanvasRenderer])

export { init }
