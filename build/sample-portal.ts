import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import type { Plugin, ViteDevServer } from 'vite'
import { createServer } from 'vite'

type Fetch = (request: Request) => Response | Promise<Response>

/** The addresses that the sample back end answers; everything else belongs to the app. */
const own = /^\/(?:sample|control)(?:\/|\?|$)/

function answerWith(runner: ViteDevServer) {
  const listener = getRequestListener(async (request) => {
    const { fetch } = await runner.ssrLoadModule('/sample-portal/server.ts') as { fetch: Fetch }
    return fetch(request)
  }, { overrideGlobalObjects: false })
  return (request: IncomingMessage, response: ServerResponse, next: () => void) => {
    if (own.test(request.url ?? ''))
      void listener(request, response)
    else
      next()
  }
}

/** Loads and runs the sample back end's modules without serving the app. */
export function portalRunner(): Promise<ViteDevServer> {
  return createServer({
    configFile: false,
    root: `${import.meta.dirname}/..`,
    appType: 'custom',
    logLevel: 'error',
    cacheDir: 'node_modules/.cache/portal',
    resolve: { tsconfigPaths: true },
    server: { middlewareMode: true, watch: null, hmr: false, ws: false },
    optimizeDeps: { noDiscovery: true, include: [] },
  })
}

/** The sample back end answers in the same process and port as the app, in development and in preview. */
export function samplePortal(): Plugin {
  return {
    name: 'sample-portal',
    configureServer(server) {
      server.middlewares.use(answerWith(server))
    },
    async configurePreviewServer(server) {
      const runner = await portalRunner()
      server.middlewares.use(answerWith(runner))
      server.httpServer.once('close', () => void runner.close())
    },
  }
}
