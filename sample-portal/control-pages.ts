import { Hono } from 'hono'

export const controlPages = new Hono()
