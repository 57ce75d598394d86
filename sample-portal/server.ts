import { Hono } from 'hono'

const app = new Hono()

export const fetch = app.fetch
