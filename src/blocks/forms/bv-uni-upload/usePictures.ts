import type { Ref } from 'vue'
import { onUnmounted, ref, watch } from 'vue'
import { trackPendingUploads } from '@/composables/uploads'
import type { LocalFile } from '@/platform'
import { releaseFile, startMask, toast } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { openImagePreview } from '@/utils/preview'
import type { MediaItem } from './media-item'
import { chosenItem, sendItem, storedItem } from './media-item'

/**
 * The pictures of a form field. `paths` is the form's own list and holds what has arrived in the object store, in the order
 * of choosing; `pictures` also holds what is on its way and what failed. `blocks`: the user waits for them.
 */
export function usePictures(paths: Ref<string[]>, { blocks = true } = {}) {
  const pictures = ref<MediaItem[]>([])
  trackPendingUploads(() => pictures.value.filter(({ path }) => !path))
  const arrived = () => pictures.value.map(({ path }) => path).filter(Boolean)
  const tellForm = () => void (paths.value = arrived())

  watch(() => [...paths.value ?? []], (given) => {
    if (String(given) === String(arrived()))
      return
    const known = [...pictures.value]
    const listed = given.map((path) => {
      const place = known.findIndex(item => item.path === path)
      return place < 0 ? storedItem(path) : known.splice(place, 1)[0]!
    })
    // A form that empties its list begins anew; any other change leaves alone what is still on its way.
    pictures.value = given.length ? [...listed, ...known.filter(({ path }) => !path)] : []
  }, { immediate: true })

  async function send(picture: MediaItem): Promise<void> {
    const endMask = startMask('上传中...', { blocks })
    try {
      await sendItem(picture)
      if (pictures.value.includes(picture))
        tellForm()
    }
    catch (error) {
      console.warn('The upload failed', error)
      if (pictures.value.includes(picture))
        toast('上传失败！')
    }
    finally {
      endMask()
    }
  }

  const files = new Set<string>()
  onUnmounted(() => {
    pictures.value = []
    files.forEach(releaseFile)
  })

  return {
    pictures,
    async add(chosen: readonly LocalFile[]): Promise<void> {
      const added = chosen.map(chosenItem)
      chosen.forEach(({ path }) => files.add(path))
      pictures.value.push(...added)
      await Promise.all(added.map(send))
    },
    retry: send,
    remove(picture: MediaItem): void {
      pictures.value = pictures.value.filter(other => other !== picture)
      tellForm()
    },
    /** Over the whole screen, beginning with this one. */
    show(picture: MediaItem): void {
      const imageUrls = arrived().map(path => ossBaseUrl + path)
      void openImagePreview({ imageUrls, imagePath: ossBaseUrl + picture.path })
    },
  }
}
