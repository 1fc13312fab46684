import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { CardRows } from '@/shared-views/cards/card-rows';
import { RecordCard, type CardRow } from '@/shared-views/cards/record-card';
import { wishlistAction } from '@/shared-views/wishlists/wishlist-action';
import { CheckBox } from '@/ui/forms/check-box';
import { AppImages } from '@/ui/icons/images';
import { Use_Icons } from '@/ui/icons/menu-icons';

import type { StagnantRow } from './records';

type MemberActions = {
  tick: (member: StagnantRow) => void;
  favour: (member: StagnantRow) => void;
  addToWishlist: (member: StagnantRow) => void;
  visit: (member: StagnantRow) => void;
};

type Props = {
  member: StagnantRow;
  actions: MemberActions;
  /** To be printed. */
  ticked: boolean;
  /** The write in flight for this member. */
  busy?: 'favour' | 'wishlist';
};

const lines = (member: StagnantRow): Record<string, CardRow> => ({
  name: { label: 'Name', value: member.dikshyarthi_name, title: true },
  guardian: { label: 'Gurdian Name', value: member.guardian_name },
  ritwik: { label: 'Ritwik Name', value: member.ritwiki_name },
  initiated: { label: 'Initiation date', value: member.initiation_date },
  pin: { label: 'Pincode', value: member.pin },
  address: { label: 'Address', value: member.permanent_address },
  wishlist: { label: 'Wishlist name', value: member.wishlist_name },
});

const listing = ({ member, actions, busy }: Props) =>
  wishlistAction(Boolean(member.wishlistId), {
    busy: busy === 'wishlist',
    onPress: () => actions.addToWishlist(member),
  });

/** The box to tick, and the serial number that identifies the member on paper. */
const Tick = ({ member, actions, ticked }: Props) => (
  <View style={styles.tick}>
    <CheckBox
      label={ticked ? 'Selected' : 'Select'}
      checked={ticked}
      onChange={() => actions.tick(member)}
    />
    <View style={styles.serial}>
      <CardRows rows={[{ label: 'SL. NO', value: member.SL_NO, copy: true }]} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  tick: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  serial: { flex: 1 },
});

/** A member whose record waits for a worker. */
export const StagnantItem = memo(function StagnantItem(props: Props) {
  const { member, actions, busy } = props;
  const { name, guardian, ritwik, initiated, pin, address } = lines(member);
  const isFavourite = Number(member.addedToFavourites) === 1;
  return (
    <RecordCard
      empty="--"
      top={<Tick {...props} />}
      rows={[name, guardian, ritwik, initiated, pin, address]}
      actions={[
        {
          title: isFavourite ? 'Favourite' : 'Add to favourites',
          caption: 'Favourites',
          icon: isFavourite ? AppImages.Wishlist : AppImages.AddHeart,
          filled: isFavourite,
          busy: busy === 'favour',
          onPress: () => actions.favour(member),
        },
        listing(props),
      ]}
    />
  );
});

export const VisitedItem = memo(function VisitedItem(props: Props) {
  const { member, actions } = props;
  const { name, ritwik, guardian, initiated, pin, address, wishlist } = lines(member);
  const { visit_count: visits = 0 } = member;
  const isVisitedByMe = Number(member.isVisitedByMe);
  const visit = () => actions.visit(member);
  return (
    <RecordCard
      empty="--"
      top={<Tick {...props} />}
      rows={[name, ritwik, guardian, initiated, pin, address, wishlist]}
      actions={[
        listing(props),
        {
          title: isVisitedByMe ? 'Visited' : 'Visit',
          icon: Use_Icons.MapPined,
          filled: Boolean(isVisitedByMe),
          badge: isVisitedByMe ? 'check' : undefined,
          disabled: isVisitedByMe === 1,
          onPress: visit,
        },
        {
          title: 'Visit history',
          iconOnly: true,
          icon: AppImages.HistoryPath,
          badge: visits,
          when: visits > 0,
          onPress: visit,
        },
      ]}
    />
  );
});
