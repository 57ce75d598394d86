/// <reference types="vite/client" />

/** Leaves out subtitles, second sound tracks and protected films. */
declare module 'hls.js/light' {
  export { default } from 'hls.js'
}
