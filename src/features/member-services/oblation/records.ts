import type { UploadFile } from '@/platform/upload-file';

/** A member of a family, and which tax papers he still owes for its oblations. */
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

/** What the user files for a member. */
export type TaxPapers = {
  answer80G?: string;
  panNo?: string;
  declarationGiven?: UploadFile | null;
  itrGiven?: UploadFile | null;
};

/** The kinds of papers, each with the flag of a member who owes it. */
const kinds = [
  { field: 'answer80G', flag: 'want80g', name: '80G' },
  { field: 'panNo', flag: 'panReq', name: 'PAN' },
  { field: 'declarationGiven', flag: 'declrnReq', name: 'Declaration' },
  { field: 'itrGiven', flag: 'reqSoi', name: 'ITR' },
] as const;

const only = (papers: TaxPapers, test: (kind: (typeof kinds)[number]) => boolean): TaxPapers =>
  Object.fromEntries(kinds.filter(test).map(({ field }) => [field, papers[field]]));

/** The papers that the member still owes. Any other would replace one filed meanwhile. */
export const stillOwed = (member: MemberPhlRecord, papers: TaxPapers) =>
  only(papers, ({ flag }) => Boolean(member[flag]));

/** The names of the papers that were given, but are no longer owed. */
export const filedBefore = (member: MemberPhlRecord, papers: TaxPapers) =>
  kinds.filter(({ field, flag }) => papers[field] && !member[flag]).map(({ name }) => name);

/** What was added or edited since `earlier` was sent. */
export const editedSince = (earlier: TaxPapers, papers: TaxPapers) =>
  only(papers, ({ field }) => papers[field] !== earlier[field]);

export const owesAnything = ({ want80g, panReq, reqSoi, declrnReq }: MemberPhlRecord) =>
  Boolean(want80g || panReq || reqSoi || declrnReq);

const requires80G = ({ answer80G }: TaxPapers) => answer80G === 'Required';

/** An open 80G question must be answered. Without one, at least one paper must be given. */
export const canSubmit = ({ want80g }: MemberPhlRecord, papers: TaxPapers) =>
  want80g
    ? Boolean(papers.answer80G)
    : Boolean(papers.panNo || papers.declarationGiven || papers.itrGiven);

/** The service reads an absent `requires80G` as "not required", and `false` as "not asked". */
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

/**
 * Replaces the members on screen with newly read ones. A paper counts as filed if either says so:
 * the read may be older than a filing that has gone through meanwhile.
 */
export const renewed = (members: MemberPhlRecord[], read: MemberPhlRecord[]) =>
  members.map((member) => {
    const now = read.find(({ memberCode }) => memberCode === member.memberCode);
    if (!now) return member;
    const owed = kinds.map(({ flag }) => [flag, Boolean(member[flag] && now[flag])]);
    return { ...now, ...Object.fromEntries(owed) } as MemberPhlRecord;
  });

/** Whether these papers would settle anything that the member owes. */
export function settles(member: MemberPhlRecord, papers: TaxPapers) {
  const after = afterFiling(member, papers);
  return kinds.some(({ flag }) => member[flag] && !after[flag]);
}
