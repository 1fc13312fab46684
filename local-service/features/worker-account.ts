import { daysAgo, today } from '../days';
import { pageOf } from '../lists';
import { Refusal, type Call, type Operations } from '../operation';
import type { SentFile } from '../records';
import { branches, findBranch } from '../shared/banks';
import { defineRecords } from '../store';
import { nameOf } from '../users';

const statuses = { 83: 'Paid', 84: 'In process', 85: 'Rejected' };

type Withdrawal = {
  amount: number;
  statusId: keyof typeof statuses;
  description: string;
  appliedOn: string;
};

/** A worker's balance as ritwiki or as parivrity, and his withdrawals, the newest first. */
type Account = {
  userId: number;
  kind: 'ritwiki' | 'prvrt';
  balance: number;
  withdrawals: Withdrawal[];
};

export const workerAccounts = defineRecords('workerAccounts', ({ users }, { upTo, pick }) =>
  users
    .filter(({ shows }) => shows)
    .flatMap(({ id }) =>
      (['ritwiki', 'prvrt'] as const).map((kind): Account => {
        const makeWithdrawal = (_: unknown, index: number): Withdrawal => {
          const statusId = index ? pick([83, 83, 83, 85] as const) : 84;
          return {
            amount: 100 * (1 + upTo(80)),
            statusId,
            description: statusId === 85 ? 'The bank refused the account' : '',
            appliedOn: daysAgo(3 + 9 * index),
          };
        };
        const withdrawals = Array.from({ length: kind === 'ritwiki' ? 120 : 3 }, makeWithdrawal);
        return { userId: id, kind, balance: 1000 + upTo(90_000) + 0.5, withdrawals };
      }),
    ),
);

type BankAccount = {
  userId: number;
  accountHolderName: string;
  bankAccountNumber: string;
  bankIfscCode: string;
  bankName: string;
  bankBranchName?: string;
  bankDoc?: SentFile;
};

/** Field workers haven't given a bank account yet. */
export const bankAccounts = defineRecords('bankAccounts', ({ users }): BankAccount[] =>
  users
    .filter(({ shows, level }) => shows && level !== 'fw')
    .map((user) => ({
      userId: user.id,
      accountHolderName: nameOf(user),
      bankAccountNumber: String(30_000_000_000 + user.id),
      bankIfscCode: branches[0].ifsc,
      bankName: branches[0].bankName,
    })),
);

function accountOf({ store, user }: Call, kind: Account['kind']) {
  const isMine = (one: Account) => one.userId === user.id && one.kind === kind;
  const none: Account = { userId: user.id, kind, balance: 0, withdrawals: [] };
  return workerAccounts(store).find(isMine) ?? none;
}

const bankOf = ({ store, user }: Call) =>
  bankAccounts(store).find(({ userId }) => userId === user.id);

const operationsOf = (kind: Account['kind']): Operations => ({
  [`GET v1/member/${kind}/balance`]: (call) => {
    const bank = bankOf(call);
    return {
      data: {
        totalBalance: accountOf(call, kind).balance,
        bankDetailsPresent: Boolean(bank),
        bankDetails: bank && {
          bankName: bank.bankName,
          accHolderName: bank.accountHolderName,
          masked_account: bank.bankAccountNumber.replace(/\d(?=\d{4})/g, 'X'),
          ifscCode: bank.bankIfscCode,
        },
      },
    };
  },
  [`GET v1/member/${kind}/prevRequests`]: (call) => {
    const { pageNo, pageSize } = call.query;
    const rows = pageOf(accountOf(call, kind).withdrawals, pageNo, pageSize);
    return { data: rows.map((row) => ({ ...row, statusDesc: statuses[row.statusId] })) };
  },
  [`POST v1/member/${kind}/withdraw`]: (call) => {
    const { amount, description } = call.body;
    const account = accountOf(call, kind);
    if (!bankOf(call)) throw new Refusal('Please add your bank details first');
    if (amount > account.balance) throw new Refusal('Your balance is not sufficient');
    account.balance -= amount;
    account.withdrawals.unshift({ amount, description, statusId: 84, appliedOn: today() });
    return { message: 'Your request has been submitted' };
  },
});

export const workerAccountOperations: Operations = {
  ...operationsOf('ritwiki'),
  ...operationsOf('prvrt'),
  'GET v1/member/worker/bank/details': ({ query }) => {
    const branch = findBranch(query.ifsc);
    return { data: branch ? [branch] : [] };
  },
  'POST v1/member/worker/bank/details': (call) => {
    const { store, user, body } = call;
    if (bankOf(call)) throw new Refusal('Your bank details are known already', 409);
    bankAccounts(store).push({ ...body, userId: user.id });
    return { message: 'Bank details saved' };
  },
};
