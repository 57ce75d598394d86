import { ref } from 'vue'

export function useModal() {
  const show = ref(false)
  const open = () => void (show.value = true)
  const close = () => void (show.value = false)
  return {
    show,
    open,
    close,
    confirm(action: () => unknown) {
      if (!show.value)
        return console.warn('Modal is not open, cannot confirm action.')
      action()
      close()
    },
  }
}
