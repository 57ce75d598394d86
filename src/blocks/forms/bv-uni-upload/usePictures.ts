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
 * The pictures or videos of a form field. `paths` is the form's own list and contains the uploaded ones; `pictures` also contains
 * those that are uploading or have failed. With `blocks` the page can't be used during an upload.
 */
export function usePictures(paths: Ref<string[]>, { blocks = true } = {}) {
  const pictures = ref<MediaItem[]>([])
  trackPendingUploads(() => pictures.value.filter(({ path }) => !path))
  const uploadedPaths = () => pictures.value.map(({ path }) => path).filter(Boolean)
  const updateForm = () => void (paths.value = uploadedPaths())

  watch(() => [...paths.value ?? []], (given) => {
    if (String(given) === String(uploadedPaths()))
      return
    const known = [...pictures.value]
    const listed = given.map((path) => {
      const index = known.findIndex(item => item.path === path)
      return index < 0 ? storedItem(path) : known.splice(index, 1)[0]!
    })
    // An emptied list means that the form was reset. After any other change, pending uploads go on.
    pictures.value = given.length ? [...listed, ...known.filter(({ path }) => !path)] : []
  }, { immediate: true })

  async function send(picture: MediaItem): Promise<void> {
    const endMask = startMask('上传中...', { blocks })
    try {
      await sendItem(picture)
      if (pictures.value.includes(picture))
        updateForm()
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
      updateForm()
    },
    /** Shows the pictures full screen, starting with this one. */
    show(picture: MediaItem): void {
      const imageUrls = uploadedPaths().map(path => ossBaseUrl + path)
      void openImagePreview({ imageUrls, imagePath: ossBaseUrl + picture.path })
    },
  }
}
