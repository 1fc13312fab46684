import type { Answer } from '@/api/answers';
import { postAPI, putAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import type { UploadFile } from '@/platform/upload-file';

import type { FamilyUpdateStatus } from '../members/records';
import { createFormData } from './form-data';
import { AADHAAR, PAN } from './identity-numbers';

/** The proofs of identity, and where a record keeps the number and the photo of each. */
export const identityKinds = {
  'PAN CARD': {
    number: 'memPanNo',
    photo: 'memPanImage',
    ...PAN,
  },
  'AADHAAR CARD': {
    number: 'memAadharNo',
    photo: 'memAadharImage',
    ...AADHAAR,
  },
} as const;

export type IdentityKind = keyof typeof identityKinds;

/** One member's proof of identity, with the service's names. */
export type IdentityUploadRecord = {
  memKey?: string;
  philMemCode?: string;
  philFamilyCode?: string;
  memPanNo: string;
  memAadharNo: string;
  memStateName?: string;
  memContactNo?: string;
  efc?: string;
  emc?: string;
  docType: IdentityKind | '';
  /** The service requires this field, but always empty. */
  idNumber: '';
  memPanImage?: UploadFile | null;
  memAadharImage?: UploadFile | null;
  memGovName?: string;
};

const kindOnFile = ({ panNo, adharNo }: FamilyUpdateStatus): IdentityUploadRecord['docType'] => {
  if (panNo) return 'PAN CARD';
  return adharNo ? 'AADHAAR CARD' : '';
};

export const identityRecordOf = (member: FamilyUpdateStatus): IdentityUploadRecord => ({
  memKey: member.mk,
  philMemCode: member.mc,
  philFamilyCode: member.fc,
  memPanNo: member.panNo ?? '',
  memAadharNo: member.adharNo ?? '',
  memStateName: member.st,
  memContactNo: member.contactNo,
  efc: member.efc,
  emc: member.emc,
  docType: kindOnFile(member),
  idNumber: '',
});

/** Changing the kind resets the form. A number that is already on file stays. */
export const withKind = (
  record: IdentityUploadRecord,
  docType: IdentityKind,
  { panSubmitted, adharSubmitted }: FamilyUpdateStatus,
): IdentityUploadRecord => ({
  ...record,
  docType,
  memPanNo: docType === 'PAN CARD' || panSubmitted ? record.memPanNo : '',
  memAadharNo: docType === 'AADHAAR CARD' || adharSubmitted ? record.memAadharNo : '',
  memPanImage: null,
  memAadharImage: null,
  memGovName: '',
});

/** The message for a number that isn't valid for its kind. */
export function validateIdentity(docType: IdentityKind, number: string): string | null {
  const fine = !number || identityKinds[docType].pattern.test(number);
  return fine ? null : `Invalid ${docType} number`;
}

/** Files the first proof of a member, or corrects the ones on file. */
export function saveIdentity(record: IdentityUploadRecord, onFile: boolean) {
  if (!onFile)
    return postAPI<Answer<unknown>>(URLS.uploadIdentity, { body: createFormData(record) });
  const correction = {
    memCode: record.philMemCode,
    memPanNo: record.memPanNo,
    memAadharNo: record.memAadharNo,
    memGovName: record.memGovName,
    memPanImg: record.memPanImage,
    memAadharImg: record.memAadharImage,
  };
  return putAPI<Answer<unknown>>(URLS.updateIdentity, { body: createFormData(correction) });
}
