export default [
  { business_license_photo: 'document/business-license/鄂尔多斯市禾嶂能源有限公司/周启明.png' },
]
