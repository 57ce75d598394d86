import { Hono } from 'hono'
import { signIn } from './areas/users'

export const controlPages = new Hono()

controlPages.post('/sign-in', async (c) => {
  const { phone } = await c.req.json()
  return c.json(signIn(String(phone)))
})
