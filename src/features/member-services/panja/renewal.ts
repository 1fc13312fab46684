import { monthName, parseYMDToDate } from '@/common/dates';

type RenewalRemark = { remarkAddedOn?: string | null; remarks?: string | null };

/** A row of the response about a renewal. A step may have several. */
export type RenewalStatusRow = {
  statusCode: number;
  statusDesc?: string | null;
  renewalProcess: RenewalRemark[];
  /** A date, white space and the code of a time of day. */
  panjaRecieveTimeSlot?: string | null;
};

/** The time of day that a slot code stands for. */
export type ReceiveSlotEntry = { slot?: string; time?: string };

export type TimelineStep = {
  statusCode: number;
  statusDesc: string | null;
  outcome: 'passed' | 'failed' | 'rejected';
  /** The newest remark that has a date. */
  displayRemark?: RenewalRemark;
  /** When that remark was added; 0 without one. */
  latestRemarkDate: number;
};

const RECEIVE = 97;
/** Overrides every rejection. */
const SETTLED = 99;
/** A rejection that is shown only as the last step, and only if it is newer than `RECEIVE`. */
const LATE_REJECTION = 100;
const REJECTIONS = [LATE_REJECTION, 101, 102];

/** Each of these steps can also fail: its failure has the next higher code. */
const PASSES = [91, 93, 95];

/** What must have passed before a worker can receive his panja. */
const passesBeforeReceiving: Record<string, number[] | undefined> = {
  SPR: PASSES,
  ADJ: [91, 93],
  JK: [91, 93],
};

/** Milliseconds since 1970, only to be compared; 0 if the text isn't a date. */
function parseDate(text?: string | null): number {
  const time = parseYMDToDate(text)?.getTime() ?? Date.parse(text ?? '');
  return time > 0 ? time : 0;
}

function stepOf(statusCode: number, rows: RenewalStatusRow[]): TimelineStep {
  const [newest] = rows
    .flatMap(({ renewalProcess }) => renewalProcess)
    .map((remark) => ({ remark, time: parseDate(remark.remarkAddedOn) }))
    .filter(({ time }) => time > 0)
    .sort((one, other) => other.time - one.time);
  const isFailed = PASSES.includes(statusCode - 1);
  return {
    statusCode,
    statusDesc: rows[0].statusDesc ?? null,
    outcome: REJECTIONS.includes(statusCode) ? 'rejected' : isFailed ? 'failed' : 'passed',
    displayRemark: newest?.remark,
    latestRemarkDate: newest?.time ?? 0,
  };
}

/** Steps without a date come last. */
const placeOf = (step: TimelineStep) => step.latestRemarkDate || Number.MAX_SAFE_INTEGER;

/** The steps of a renewal in their order, and the time to receive the panja once it is ready. */
export function processStatuses(rows: readonly RenewalStatusRow[], workerType: string) {
  const codes = [...new Set(rows.map(({ statusCode }) => statusCode))];
  const rowsWith = (code: number) => rows.filter(({ statusCode }) => statusCode === code);
  const has = (code: number) => codes.includes(code);

  // A step that has passed never shows as failed, even if the failure is newer.
  const inOrder = codes
    .filter((code) => !(PASSES.includes(code - 1) && has(code - 1)))
    .filter((code) => !(has(SETTLED) && REJECTIONS.includes(code)))
    .map((code) => stepOf(code, rowsWith(code)))
    .sort((one, other) => placeOf(one) - placeOf(other));

  const receiving = inOrder.find(({ statusCode }) => statusCode === RECEIVE);
  const last = inOrder.at(-1);
  const endsRejected = Boolean(receiving && last?.statusCode === LATE_REJECTION);
  const countsLate = endsRejected && last!.latestRemarkDate > receiving!.latestRemarkDate;
  const shown = inOrder.filter(({ statusCode }) => statusCode !== LATE_REJECTION || countsLate);

  const slot = rowsWith(RECEIVE).find((row) => row.panjaRecieveTimeSlot)?.panjaRecieveTimeSlot;
  const isReady = passesBeforeReceiving[workerType]?.every(has) && !endsRejected;
  return {
    items: [
      ...shown.filter(({ outcome }) => outcome !== 'rejected'),
      ...shown.filter(({ outcome }) => outcome === 'rejected'),
    ],
    receiveSlotFor97: (isReady && slot) || undefined,
  };
}

function parseDateAndSlot(text: string) {
  const [date, slot] = text.trim().split(/\s+/);
  return { date, slot: slot?.toUpperCase() ?? null };
}

/** The day and, where the service has told it, the time at which to receive the panja. */
export function slotLine(receiveSlot: string, slots: readonly ReceiveSlotEntry[]) {
  const { date, slot } = parseDateAndSlot(receiveSlot);
  const times = new Map(slots.map((entry) => [entry.slot?.toUpperCase(), entry.time]));
  const time = slot && times.get(slot);
  return time ? `${date}  ${time}` : date;
}

/** 202506 becomes "June 2025". */
export function yyyymmToMonthYear(value: number | string) {
  const text = String(value);
  return `${monthName(Number(text.slice(4, 6)))} ${text.slice(0, 4)}`;
}
