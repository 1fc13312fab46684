/** The columns of printed phil records. */
export const philColumns = {
  fc: 'Family Code',
  serialNo: 'SL No',
  mNm: 'Name',
  contact: 'Contact',
  rNm: 'Ritwick',
  livDate: 'Last Iv Date',
  pin: 'Pincode',
  addr: 'Address',
};
