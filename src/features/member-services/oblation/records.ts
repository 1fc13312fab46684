import type { UploadFile } from '@/platform/upload-file';

/** A member of a family, and what he still owes for the tax papers of its oblations. */
export type MemberPhlRecord = {
  memberCode: string;
  fullName?: string;
  /** "0" for a member without a serial number. */
  kxSlNo?: string;
  ritwikFulName?: string | null;
  /** He hasn't said yet whether an 80G certificate is required. */
  want80g?: boolean;
  panReq?: boolean;
  /** The income-tax return. */
  reqSoi?: boolean;
  declrnReq?: boolean;
};

export const ANSWERS = ['Not Required', 'Required'] as const;

/** What the user gives for a member. */
export type TaxPapers = {
  answer80G?: string;
  panNo?: string;
  declarationGiven?: UploadFile | null;
  itrGiven?: UploadFile | null;
};

export const owesAnything = ({ want80g, panReq, reqSoi, declrnReq }: MemberPhlRecord) =>
  Boolean(want80g || panReq || reqSoi || declrnReq);

const requires80G = ({ answer80G }: TaxPapers) => answer80G === 'Required';

/** An open 80G question must be answered; without one, something must be given. */
export const canSubmit = ({ want80g }: MemberPhlRecord, papers: TaxPapers) =>
  want80g
    ? Boolean(papers.answer80G)
    : Boolean(papers.panNo || papers.declarationGiven || papers.itrGiven);

/** The service reads an absent field as "not required", and `false` as "not asked". */
export const formOf = ({ memberCode, want80g }: MemberPhlRecord, papers: TaxPapers) => ({
  memberCode,
  requires80G: want80g ? requires80G(papers) || undefined : false,
  panNo: papers.panNo,
  declarationGiven: papers.declarationGiven,
  itrGiven: papers.itrGiven,
});

/** What the member owes once these papers are filed. */
export const afterFiling = (member: MemberPhlRecord, papers: TaxPapers): MemberPhlRecord => ({
  ...member,
  want80g: member.want80g && !requires80G(papers),
  panReq: member.panReq && !papers.panNo,
  reqSoi: member.reqSoi && !papers.itrGiven,
  declrnReq: member.declrnReq && !papers.declarationGiven,
});
