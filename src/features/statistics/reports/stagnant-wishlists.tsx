import { URLS } from '@/api/urls';
import { compactObject } from '@/common/form';

import { behind } from '../behind';
import { byArea, districtTitle } from '../paper';
import type { Report } from '../records';
import { AreaCard, figures, UserCard } from '../report-card';
import { groupReportByUser, isUserEntries, type UserEntries } from '../user-entries';
import { viewQuery } from './views';

type Counts = {
  totalWishlist?: number;
  addedToWishlist?: number;
  wishlistFWPending?: number;
};

type Entry = Counts & {
  state?: string;
  district?: string;
  pin?: string | number;
  userId?: string | number;
  userName?: string | null;
};

/** How the stagnant records of an area are worked through by wishlists. */
type StagnantReportRow = Entry & {
  emailId?: string | null;
  totalStagnant?: number;
  totalUser?: number;
  notAddedToWishlist?: number;
};

const columns = {
  pin: 'Pincode',
  totalStagnant: 'Stagnant',
  totalWishlist: 'Total Wishlist',
  addedToWishlist: 'Added To WL',
  notAddedToWishlist: 'Not Added To WL',
  wishlistFWPending: 'WL FW Pending',
  totalUser: 'Total Users',
};

const nothing = '--';

export const stagnantWishlists: Report<StagnantReportRow | UserEntries<Entry>> = {
  url: URLS.stagwishlistRepo,
  query: viewQuery(2),
  rowsOf: (rows: StagnantReportRow[]) =>
    groupReportByUser(
      rows,
      ({ userId, userName, emailId }) => ({ userId, userName, emailId }),
      ({ pin, state, district, userId, userName, ...counts }): Entry => ({
        ...{ pin, state, district, userId, userName },
        totalWishlist: counts.totalWishlist,
        addedToWishlist: counts.addedToWishlist,
        wishlistFWPending: counts.wishlistFWPending,
      }),
    ),
  card(row, { at, goDown }) {
    if (isUserEntries(row)) {
      return (
        <UserCard
          key={String(row.userId)}
          name={row.userName}
          about={[row.emailId]}
          startsOpen
          entries={row.entries.map((entry) => [
            { label: 'PIN code', value: entry.pin },
            ...figures(
              entry,
              {
                totalWishlist: 'Wishlist count',
                addedToWishlist: 'Data added to wishlist',
                wishlistFWPending: 'WL FW pending',
              },
              {
                nothing,
                open: (field) => (field === 'totalWishlist' ? openLists(entry) : undefined),
              },
            ),
          ])}
        />
      );
    }
    const { state, district, pin } = row;
    const down = () => goDown({ state, district, pin: pin ? String(pin) : undefined });
    return (
      <AreaCard
        title={pin || district || state || 'INDIA'}
        onPress={down}
        rows={figures(
          row,
          {
            totalStagnant: 'Stagnant',
            totalUser: 'Total users worked',
            totalWishlist: 'Total wishlists',
            addedToWishlist: 'Data added to wishlist',
            notAddedToWishlist: 'Data not added to wishlist',
            wishlistFWPending: 'WL FW pending',
          },
          {
            nothing,
            open: (field) =>
              field === 'totalUser' && row.totalUser && at.state ? down : undefined,
          },
        )}
      />
    );
  },
  lines: 6,
  hasViews: true,
  filter: {},
  paper: {
    columns: { district: columns, ...byArea(columns) },
    entries: {
      pin: 'PIN Code',
      totalWishlist: 'Total WL',
      addedToWishlist: 'Added to WL',
      wishlistFWPending: 'WL FW Pending',
    },
    title: districtTitle,
  },
};

/** The wishlists that a user made for a PIN code. */
function openLists({ state, district, pin, userId, userName, totalWishlist }: Entry) {
  if (!totalWishlist) return undefined;
  const area = compactObject({ uiState: state, uiDistrict: district, pincode: pin });
  return behind('StagWishlistDetail', { parameters: { ...area, userId, mode: 3, userName } });
}
