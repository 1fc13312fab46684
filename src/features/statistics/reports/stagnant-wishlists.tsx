import { URLS } from '@/api/urls';
import { compactObject } from '@/common/form';

import { AreaCard, figures, UserCard } from '../cards';
import { behind } from '../detail-screens';
import { byArea, districtTitle } from '../paper';
import type { Report } from '../records';
import { groupReportByUser, isUserEntries, type UserEntries } from '../user-entries';
import { viewQuery } from './views';

/** How many stagnant records of an area are in wishlists, or in those of one user. */
type StagnantReportRow = {
  state?: string;
  district?: string;
  pin?: string | number;
  userId?: string | number;
  userName?: string | null;
  emailId?: string | null;
  totalStagnant?: number;
  totalUser?: number;
  totalWishlist?: number;
  addedToWishlist?: number;
  notAddedToWishlist?: number;
  wishlistFWPending?: number;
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

export const stagnantWishlists: Report<StagnantReportRow | UserEntries<StagnantReportRow>> = {
  url: URLS.stagwishlistRepo,
  query: viewQuery(2),
  rowsOf: (rows: StagnantReportRow[]) =>
    groupReportByUser(
      rows,
      ({ userId, userName, emailId }) => ({ userId, userName, emailId }),
      (row) => row,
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

/** The press handler that opens the wishlists of a user for a PIN code. */
function openLists(row: StagnantReportRow) {
  const { state, district, pin, userId, userName } = row;
  if (!row.totalWishlist) return undefined;
  const area = compactObject({ uiState: state, uiDistrict: district, pincode: pin });
  return behind('StagWishlistDetail', { parameters: { ...area, userId, mode: 3, userName } });
}
