import type { Area } from '@/shared-views/areas/records';

import { areaQuery } from '../records';

type Text = string | null;
type Key = string | number;

/** A request to merge further family codes into the record of one serial number. */
export type FCMergeRequest = {
  /** The serial number. */
  memkey: Key;
  familyCode?: Text;
  fullName?: Text;
  guardianName?: Text;
  ritwikName?: Text;
  reqBy?: Text;
  address?: Text;
  /** Set by the app, not by the service, once the request is decided. */
  isDisabled?: boolean;
};

export type RequestedFamilyCode = {
  /** The member's code in that family. */
  memberCode: string;
  familyCode?: Text;
  phlName?: Text;
  comments?: Text;
};

/** A request to merge other serial numbers into one. */
export type SerialMergeRequest = {
  memKey: Key;
  fullName?: Text;
  DA_name?: Text;
  FW_name?: Text;
  memberCode?: Text;
  pincode?: Text;
  currentRecordStatus?: Key | null;
  state?: Text;
  district?: Text;
  /** Set by the app, not by the service, once the request is decided. */
  isDisabled?: boolean;
};

type WorkerPart = 'Contact' | 'Email' | 'Pincode' | 'Address' | 'District' | 'State';

/** One serial number's record within a request. */
export type SerialMergeRecord = { [Part in WorkerPart as `fw${Part}` | `da${Part}`]?: Text } & {
  memKey?: Key | null;
  familyCode?: Text;
  philanthropyName?: Text;
  dikshyarthiName?: Text;
  guardianName?: Text;
  ritwikName?: Text;
  permanentAddress?: Text;
  permanentState?: Text;
  currentRecordStatus?: Key | null;
  memberCode?: Text;
  comments?: Text;
  fwUpdatedBy?: Text;
  daReviewedBy?: Text;
};

/** What identifies a part: a serial number or, for a family code, the member's code in it. */
export type MergePart = Pick<SerialMergeRecord, 'memKey' | 'memberCode'>;

/** What a request wants to merge, and into which record, if the service names one. */
export type MergeDetails<Part> = { parts: Part[]; primary?: Part };

/**
 * Whether two responses ask to merge the same family codes or serial numbers. Their order and other
 * fields may differ each time.
 */
export function asksTheSame<Part extends MergePart>(one: Part[], other: Part[]) {
  const keysOf = (parts: Part[]) =>
    parts.map(({ memKey, memberCode }) => String(memKey ?? memberCode));
  const keys = keysOf(other);
  return one.length === other.length && keysOf(one).every((key) => keys.includes(key));
}

/** What a reviewer has decided on a request: which of its parts, and why. */
export type MergeDecision<Part> = { isApproved: boolean; parts: Part[]; comment: string };

/**
 * Whether a review without a response was processed: then a part that it names is no longer
 * waiting. If the request was opened again after that, the newest review names no parts, so the
 * first one that does is used.
 */
export function isReviewed<Part>(
  reviews: { decision: MergeDecision<Part> }[],
  isWaiting: (part: Part) => boolean,
) {
  const named = reviews.map(({ decision }) => decision.parts).find((parts) => parts.length);
  return named !== undefined && !named.every(isWaiting);
}

export const familyMergeReview = (
  { isApproved, parts, comment }: MergeDecision<RequestedFamilyCode>,
  area: Area,
) => ({
  reviewFCArr: parts.map(({ memberCode }) => ({ memberCode, isApproved })),
  rejectReason: comment,
  ...areaQuery(area),
});

/**
 * The service identifies the request by the serial number of its row. If the primary record has
 * another one, that is listed among those to merge.
 */
export function serialMergeReview(
  { isApproved, parts, comment }: MergeDecision<SerialMergeRecord>,
  { memKey: primaryMemKey }: SerialMergeRequest,
  primary: SerialMergeRecord | undefined,
  sourceFilter: string,
) {
  const named = primary ? [...parts, primary] : parts;
  return {
    primaryMemKey,
    mergeMemKeys: named
      .filter(({ memKey }) => String(memKey) !== String(primaryMemKey))
      .map(({ memKey, permanentState }) => ({ memKey, state: permanentState })),
    remarks: comment.trim(),
    action: isApproved ? 'approved' : 'rejected',
    sourceFilter,
    ...(sourceFilter === 'FAMILYCODE' && { memberCode: primary?.memberCode }),
  };
}
