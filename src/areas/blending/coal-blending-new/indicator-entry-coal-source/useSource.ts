import { nextTick, reactive, ref } from 'vue'
import { coalSourceApi } from '@/api/coal-source'
import type { AiCoalSource, AiCoalSourceForm } from '@/api/records/blending'
import { choosePictures } from '@/blocks/forms/bv-uni-upload/choose-source'
import { ossUpload } from '@/blocks/forms/ossUpload'
import { useBusy } from '@/composables/useBusy'
import { useCreating } from '@/composables/useCreating'
import { useEditing } from '@/composables/useEditing'
import { emit, releaseFile, toast, usePage, withMask } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { leaveOrGoHome } from '@/utils/navigation'
import { unwrapOkData, unwrapOkList } from '@/utils/request-guards'
import { emptySource, isComplete, numbersToStrings, readValues } from './source-form'

/** The form for one of the user's own coals. Its values are typed or read from a photo of the assay report. */
export function useSource() {
  const page = usePage<'id' | 'sourcePage' | 'editIndex'>()
  const { id, sourcePage, editIndex } = page.query
  const form = reactive(emptySource())
  /** The form as it was loaded. An existing record can't be saved before that: it would be saved again as a new one. */
  let opened: AiCoalSourceForm | undefined
  /** Everything that was recognised in the assay report, including values that the form doesn't show. */
  let found: object = {}

  const isLoading = ref(false)

  async function load() {
    isLoading.value = true
    const { ok, msg, data } = await coalSourceApi.getAiCoalSourceDetail({ id: id! }).finally(() => isLoading.value = false)
    if (!ok || !data)
      return toast(msg || '获取煤源详情失败')
    Object.assign(form, emptySource(), readValues(data))
    await nextTick() // the input fields cut off all but two decimals
    opened = { ...form }
  }
  if (id)
    void load()

  // ---- The assay report

  async function photograph() {
    const [photo] = await choosePictures(1)
    if (!photo)
      return
    await withMask('上传中...', async () => {
      const stored = await ossUpload(photo.path).catch(() => undefined)
      releaseFile(photo.path)
      if (!stored)
        return toast('上传失败！')
      form.recognized_image_url = ossBaseUrl + stored.relUrl
      const { ok, msg, data } = await coalSourceApi.recognizeAiCoalSource({ fileUrl: stored.relUrl })
      if (!ok || !data)
        return toast(msg || '识别失败，请手动填写')
      Object.assign(form, readValues(data))
      found = { ...found, ...data, id } // in case the recognition has an id of its own
    })
  }

  function removePhoto() {
    form.recognized_image_url = ''
    form.recognition_raw_json = null
  }

  // ---- Saving

  const { busy, run } = useBusy()

  const create = useCreating({
    send: (source: AiCoalSourceForm) => coalSourceApi.createAiCoalSource({ ...found, ...source }),
    newest: async () => unwrapOkList(await coalSourceApi.getAiCoalSourceList()),
    keepAs: 'coal-source',
    again: made => `煤源“${made.name}”已经保存。\n还要再保存一个吗？`,
    done: '保存成功',
    failureText: '保存失败',
  })
  const update = useEditing({
    read: async (): Promise<AiCoalSource> => numbersToStrings({ ...unwrapOkData(await coalSourceApi.getAiCoalSourceDetail({ id: id! })), id: id! }),
    send: coalSourceApi.updateAiCoalSource,
    done: '保存成功',
    failureText: '保存失败',
  })

  const save = () => run(async () => {
    if (id && !opened)
      return load()
    if (!isComplete(form))
      return toast('请填写完整信息')
    const body = { ...form, name: form.name.trim() }
    const { ok, msg, data } = await (opened ? update(opened, { ...found, ...body }) : create(body))
    if (!ok || !data)
      return toast(ok ? '保存失败' : msg)
    toast('保存成功')
    const stored = { ...body, id: id!, ...(typeof data === 'object' && data) }
    await leaveOrGoHome(page, 1500)
    if (sourcePage && editIndex)
      emit('updateCoalSource', { sourcePage, editIndex: Number(editIndex), item: { ...numbersToStrings(stored), inputType: 'input', uniqueKey: `input-${stored.id}` } })
    emit('refreshCoalSourceList')
  })

  return { form, isLoading, busy, photograph, removePhoto, save }
}
