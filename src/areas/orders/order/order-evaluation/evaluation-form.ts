/*
 * Turns a stored evaluation into the values of a form and back, with the images as an array in the
 * form and as one comma-separated string in the record.
 */
import type { Evaluation } from '@/api/records/evaluations'
import { splitList } from '@/utils/text'

/** What a buyer writes about a delivery. */
export interface EvaluationForm extends Pick<Evaluation, 'goods_quality_degree' | 'service_attitude_degree' | 'description_degree'> {
  evaluate_comment: string
  /** Media paths. */
  images: string[]
  evaluation_video: string
}

export const readEvaluation = (evaluation: Partial<Evaluation> = {}): EvaluationForm => ({
  goods_quality_degree: evaluation.goods_quality_degree ?? 0,
  service_attitude_degree: evaluation.service_attitude_degree ?? 0,
  description_degree: evaluation.description_degree ?? 0,
  evaluate_comment: evaluation.evaluate_comment ?? '',
  images: splitList(evaluation.evaluation_images),
  evaluation_video: evaluation.evaluation_video ?? '',
})

export const writeEvaluation = ({ images, ...form }: EvaluationForm) => ({ ...form, evaluation_images: images.join(',') })

/**
 * Compares JSON text, so the order of keys counts, too: a form has to list them as readEvaluation
 * does, or it never equals the blank one.
 */
export const isBlank = (form: EvaluationForm): boolean => JSON.stringify(form) === JSON.stringify(readEvaluation())
