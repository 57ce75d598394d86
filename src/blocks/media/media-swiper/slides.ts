/** The URL of a picture, or an object. If that has a `video`, its `image` is the poster. Its `title` can be shown, too. */
export type Slide = string | object

export interface SlideView { picture: string; video: string; title: string }

const textIn = (slide: object, field: string): string => {
  const value = (slide as Record<string, unknown>)[field]
  return typeof value === 'string' ? value : ''
}

/** `name` is the field that holds the picture of a slide without a video. */
export function viewSlide(slide: Slide, name: string): SlideView {
  if (typeof slide === 'string')
    return { picture: slide, video: '', title: '' }
  const video = textIn(slide, 'video')
  return { picture: textIn(slide, video ? 'image' : name), video, title: textIn(slide, 'title') }
}
