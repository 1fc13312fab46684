import { areaOf, count, figuresByArea, isSeenBy, type Area, type Figure } from '../areas';
import { addDays, isBetween, now, today } from '../days';
import { pageOf } from '../lists';
import { givenName, surnames } from '../names';
import { Refusal, type Operations } from '../operation';
import { allDistricts } from '../places';
import type { SentFile } from '../records';
import { branches, type Branch } from '../shared/banks';
import { findUser } from '../shared/staff';
import { defineRecords } from '../store';

/** The calendar year in which the present financial year began. */
const thisYear = () => {
  const [year, month] = today().split('-').map(Number);
  return month > 3 ? year : year - 1;
};

const firstDay = (year: number) => `${year}-04-01`;
const lastDay = (year: number) => `${year + 1}-03-31`;

const DAY = 24 * 60 * 60 * 1000;
const daysSoFar = () => 1 + (Date.parse(today()) - Date.parse(firstDay(thisYear()))) / DAY;

/** The accounts into which offerings are paid. */
const offeringAccounts = ['GANGA BANK', 'SONAR BANK'].map((bankName, index) => ({
  sbamId: index + 1,
  bankName,
}));

type Slip = { uploadedBy: number; uploadedAt: string; comment?: string; file?: SentFile };

/** A bank transfer of which nobody knows yet who made it. */
type Transaction = {
  id: string;
  accountId: number;
  day: string;
  amount: number;
  text: string;
  branch: Branch;
  slip?: Slip;
};

/** This bank's branch in the same place as another bank's branch. */
const branchOfBank = (bankName: string, { branchName }: Branch) =>
  branches.find((branch) => branch.bankName === bankName && branch.branchName === branchName)!;

export const transactions = defineRecords(
  'transactions',
  ({ users }, { pick, upTo, chance }): Transaction[] =>
    Array.from({ length: 700 }, (_, index) => {
      const isEarlier = chance(0.1);
      const day = addDays(firstDay(thisYear()), isEarlier ? -1 - upTo(300) : upTo(daysSoFar()));
      const uploadedBy = pick(users).id;
      const { sbamId: accountId, bankName } = pick(offeringAccounts);
      return {
        id: `bt-${1000 + index}`,
        accountId,
        day,
        amount: 50 * (1 + upTo(100)),
        text: `UPI/${400_000 + index}/${pick(surnames).toUpperCase()}`,
        branch: branchOfBank(bankName, pick(branches)),
        slip: chance(0.2)
          ? { uploadedBy, uploadedAt: `${day}T10:00:00.000Z`, comment: 'FROM THE BRANCH' }
          : undefined,
      };
    }),
);

const branchOf = ({ branch }: Transaction): Area => branch;

const asked = ({ startDate, endDate, bankId }: Record<string, string | undefined>) => {
  const account = bankId ? Number(bankId) : undefined;
  return ({ day, accountId }: Transaction) =>
    isBetween(day, startDate, endDate) && (!account || accountId === account);
};

type Payment = { day: string; amount: number; text: string; by: string };

/** A mandir that was given money in advance and owes bills for it. */
type Mandir = Area & {
  code: string;
  name: string;
  advances: Payment[];
  bills: Payment[];
  workers: { worker_name: string; alt_contact_no: string | null; worker_fc: string }[];
};

export const mandirs = defineRecords('mandirs', (_store, dice): Mandir[] => {
  const { pick, upTo, chance } = dice;
  const person = () => `${givenName(dice)} ${pick(surnames)}`;
  const payments = (most: number, share: number, text: string): Payment[] =>
    Array.from({ length: upTo(most) }, () => ({
      day: addDays(today(), -upTo(1500)),
      amount: 100 * (1 + upTo(share)),
      text,
      by: person(),
    }));
  return allDistricts.flatMap(({ state, district }, index) =>
    Array.from({ length: district === 'NADIA' ? 70 : 1 + upTo(4) }, (_, turn) => ({
      state,
      district,
      code: `M${100 * (index + 1) + turn}`,
      name: `${district} MANDIR ${turn + 1}`,
      advances: payments(9, 90, 'FOR THE FESTIVAL'),
      bills: payments(7, 40, 'FLOWERS AND LIGHTS'),
      workers: Array.from({ length: upTo(4) }, (_, number) => ({
        worker_name: person(),
        // No mobile number in India begins with 5.
        alt_contact_no: chance(0.8)
          ? `+91${5_600_000_000 + 1000 * index + 10 * turn + number}`
          : null,
        worker_fc: String(700_000_000_000 + 1000 * index + 10 * turn + number),
      })),
    })),
  );
});

const inYear = (payments: Payment[], fy?: string) =>
  payments
    .filter(({ day }) => !fy || isBetween(day, firstDay(Number(fy)), lastDay(Number(fy))))
    .sort((one, other) => other.day.localeCompare(one.day));

const total = (payments: Payment[]) => payments.reduce((sum, { amount }) => sum + amount, 0);

const owed = ({ advances, bills }: Mandir, fy?: string) =>
  Math.max(0, total(inYear(advances, fy)) - total(inYear(bills, fy)));

/** Leaves out the areas in which nothing is open. */
const openAreas = <Row extends Record<string, unknown>>(rows: Row[], figure: keyof Row) =>
  rows.filter((row) => Number(row[figure]) > 0);

export const settlementsOperations: Operations = {
  'GET v1/phil/settlement/stats': ({ store, user, query }) => {
    const open = transactions(store).filter(asked(query));
    const rows = figuresByArea(user, areaOf(query), open, branchOf, {
      unsettled: count(() => true),
    });
    const tableData = openAreas(rows, 'unsettled').map(({ pin, ...row }) => ({
      ...row,
      pincode: pin ?? undefined,
    }));
    return { data: { tableData } };
  },
  'GET v1/phil/settlement/unsettled-records': ({ store, user, query }) => {
    const isSeen = isSeenBy(user, areaOf(query));
    const rows = transactions(store)
      .filter(asked(query))
      .filter((one) => isSeen(branchOf(one)));
    return {
      data: rows.map(({ id, day, amount, text, branch, slip }) => {
        const uploader = findUser(store, slip?.uploadedBy);
        return {
          id,
          txnDate: day,
          txnId: `T${id.slice(3)}`,
          txnAmount: amount,
          txnDesc: text,
          txnBranch: {
            bank_name: branch.bankName,
            ifsc: branch.ifsc,
            branch_name: branch.branchName,
            address: `1, BANK ROAD, ${branch.district}`,
            city: branch.district,
            state: branch.state,
            district: branch.district,
            pincode: branch.pin,
          },
          traceDetails: slip
            ? {
                firstName: uploader?.profile.first_name,
                lastName: uploader?.profile.last_name,
                email: uploader?.email,
                contactNo: uploader?.profile.contact_number,
                updatedAt: slip.uploadedAt,
                comment: slip.comment ?? null,
                refDocPath: slip.file?.name ?? 'slip.jpg',
              }
            : null,
        };
      }),
    };
  },
  'GET v1/phil/settlement/bank-accounts': () => ({ data: offeringAccounts }),
  'POST v1/phil/settlement/upload-files': ({ store, user, body }) => {
    const transaction = transactions(store).find(({ id }) => id === body.bankTransUUID);
    if (!transaction) throw new Refusal('This transaction is gone', 404);
    if (transaction.slip) throw new Refusal('This transaction has a slip already');
    const { comment, docs: file } = body;
    transaction.slip = { uploadedBy: user.id, uploadedAt: now(), comment, file };
    return { message: 'The slip has been uploaded' };
  },

  'GET v1/eshtablishment/settlement/stats': ({ store, user, query }) => {
    const open = mandirs(store).filter((mandir) => owed(mandir, query.fy) > 0);
    const figures: Record<string, Figure<Mandir>> = {
      total_mandirs: count(() => true),
      total_expense: (items) => items.reduce((sum, mandir) => sum + owed(mandir, query.fy), 0),
    };
    const rows = figuresByArea(user, areaOf(query), open, (mandir) => mandir, figures);
    return {
      data: openAreas(rows, 'total_mandirs').map(({ state, district, ...row }) => ({
        ...row,
        state_name: state,
        district_name: district,
      })),
    };
  },
  'GET v1/eshtablishment/unsettled': ({ store, user, query }) => {
    const { fy, page } = query;
    const isSeen = isSeenBy(user, areaOf(query));
    const open = mandirs(store).filter((mandir) => isSeen(mandir) && owed(mandir, fy) > 0);
    return {
      data: pageOf(open, page, 25).map((mandir) => {
        const [advances, bills] = [mandir.advances, mandir.bills].map((one) => inYear(one, fy));
        return {
          scoa_code: mandir.code,
          scoa_name: mandir.name,
          state_name: mandir.state,
          district_name: mandir.district,
          last_advance_date: advances[0]?.day,
          last_bill_receive_date: bills[0]?.day,
          total_advance_given: String(total(advances)),
          total_bill_payment: String(total(bills)),
          remaining_amount: String(owed(mandir, fy)),
        };
      }),
    };
  },
  'GET v1/eshtablishment/workers': ({ store, query }) => {
    const mandir = mandirs(store).find(({ code }) => code === query.mandircode);
    return { data: { workers: mandir?.workers } };
  },
  'GET v1/eshtablishment/advance': ({ store, query }) => {
    const mandir = mandirs(store).find(({ code }) => code === query.mandirCode);
    return {
      data: inYear(mandir?.advances ?? [], query.fy).map(({ day, amount, text }) => ({
        advance_amount: amount,
        advance_date: day,
        description: text,
      })),
    };
  },
  'GET v1/eshtablishment/bills': ({ store, query }) => {
    const mandir = mandirs(store).find(({ code }) => code === query.mandirCode);
    return {
      data: inYear(mandir?.bills ?? [], query.fy).map(({ day, amount, text, by }) => ({
        bill_amount: amount,
        bill_receive_date: day,
        bill_submitted_by: by,
        comments: text,
      })),
    };
  },
};
