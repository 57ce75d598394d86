import { useBackToClose } from '@/composables/useBackToClose'
import { useModal } from '@/composables/useModal'

/** The sheet of one form field: a back press closes it and leaves the form alone. */
export function useFieldSheet() {
  const { show, open, close } = useModal()
  useBackToClose(() => show.value, close)
  return { show, open, close }
}
