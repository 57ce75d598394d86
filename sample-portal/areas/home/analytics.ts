import { Hono } from 'hono'

/** Takes the app's events and keeps none: they stay readable in the app, as `kalvoraPhone.events`. */
export default new Hono().post('/ghost-sa/bv', c => c.body(null, 204))
