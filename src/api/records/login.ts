/** A puzzle whose piece must be slid into its place before a code is sent. */
export interface LoginCaptchaChallenge {
  challengeId: string
  answerY?: number
  startX?: number
  /** Sources of pictures. */
  backgroundImage: string
  sliderImage: string
}

export interface SliderTrackPoint {
  x: number
  y: number
  /** Milliseconds since the drag began. */
  t: number
}

export interface SmsCodeRequest {
  mobile: string
  scene: 'BUYER_SMS_LOGIN'
  challengeId: string
  finalX: number
  finalY: number
  durationMs: number
  track: SliderTrackPoint[]
  requestId: string
}

/** A login with a code, or with the carrier's one-click login. Users who are already signed in only need their phone number. */
export type LoginRequest = { phone: string } & ({ code?: string } | { access_token: string; openid: string })

/** Lets the app upload for a while. It is secret: don't write it to the phone's storage or to a log. */
export interface StsToken {
  accessKeyId: string
  accessKeySecret: string
  securityToken: string
  /** Milliseconds since the epoch, or a date. */
  expiration: number | string
  endTime?: number | string
}
