import { askPermission, readDevice } from '@/platform'

/** Android's permissions, and the explanation that the user sees while Android asks for them. */
const permissionExplanations = {
  'CALL_PHONE': {
    name: 'android.permission.CALL_PHONE',
    title: '拨打电话权限说明',
    content: '向您获取拨打电话权限，便于联系客服等',
  },
  'CAMERA&STORAGE': {
    name: 'android.permission.WRITE_EXTERNAL_STORAGE,android.permission.CAMERA',
    title: '相机/相册权限说明',
    content: '便于您使用该功能上传您的照片/图片，用于上传证件等场景中读取和写入相册和文件内容',
  },
  'CAMERA': {
    name: 'android.permission.CAMERA',
    title: '相机权限说明',
    content: '便于您使用该功能上传您的照片/图片，用于上传证件等场景中拍摄内容',
  },
  'PHOTO': {
    name: 'android.permission.READ_EXTERNAL_STORAGE',
    title: '相册权限说明',
    content: '便于您使用该功能上传您的照片/图片，用于上传证件等场景中选择相册内容',
  },
  'Location': {
    name: 'android.permission.ACCESS_COARSE_LOCATION,android.permission.ACCESS_FINE_LOCATION',
    title: '获取当前定位权限说明',
    content: '向您获取当前的地理位置信息，便于查看位置、地图选点与导航等功能',
  },
  'STORAGE': {
    name: 'android.permission.WRITE_EXTERNAL_STORAGE',
    title: '存储权限申请说明',
    content: '为了将图片保存到手机，我们需要向您申请存储权限。',
  },
}

export type PermissionKey = keyof typeof permissionExplanations

/** 0 if the user has refused the permission, otherwise 1. A browser asks only when the feature is first used. */
export async function premissionCheck(key: PermissionKey): Promise<0 | 1> {
  const { name, title, content } = permissionExplanations[key]
  // iOS shows its own explanation.
  const explains = readDevice().os !== 'ios'
  const isGranted = await askPermission({ names: name, title: explains ? title : '', text: explains ? content : '' })
  return isGranted ? 1 : 0
}
