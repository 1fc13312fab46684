import { createContext, useContext } from 'react';

import { URLS } from '@/api/urls';

/** The accounts of ritwikis and parivrities have the same screens, but different operations. */
const accounts = {
  ritwiki: {
    title: 'Ritwiki Account',
    balance: URLS.ritwikiBalance,
    requests: URLS.ritwikiReviousReq,
    withdraw: URLS.ritwikWithdraw,
  },
  parivrity: {
    title: 'Paribhrity Account',
    balance: URLS.parivrityBalance,
    requests: URLS.parivrityReviousReq,
    withdraw: URLS.parivrityWithdraw,
  },
};

export type Account = (typeof accounts)[keyof typeof accounts];

/** The account behind a route of the side menu. */
export const accountOf = (route?: string) =>
  route === 'ritwiki_account' ? accounts.ritwiki : accounts.parivrity;

export const AccountContext = createContext(accounts.parivrity);

/** The account that the screen is about. */
export const useAccount = () => useContext(AccountContext);
