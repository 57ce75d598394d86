import { Hono } from 'hono'

/** Accepts the app's analytics events without storing them. They can be read in the app, as `kalvoraPhone.events`. */
export default new Hono().post('/ghost-sa/bv', c => c.body(null, 204))
