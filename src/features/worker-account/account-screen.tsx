import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { config } from '@/api/urls';
import { useRefreshOnFocus } from '@/api/use-refresh-on-focus';
import { formatDate } from '@/common/dates';
import { dialCall } from '@/common/device';
import { navigate } from '@/common/navigation';
import { useLatestCallback } from '@/common/use-latest-callback';
import { ButtonOpacity } from '@/ui/buttons';
import { FloatingButton } from '@/ui/floating-button';
import { HeaderComponent } from '@/ui/headers';
import { PagedList } from '@/ui/paged-list';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';

import { useAccount } from './accounts';
import { BalanceCard } from './balance-card';
import { BankSheet } from './bank-sheet';
import { useAccountBalance, useRequests } from './queries';
import type { BankDetails } from './records';
import { RequestRow } from './request-row';
import { WithdrawSheet } from './withdraw-sheet';

/** With fewer requests the list of all of them would show nothing more. */
const MANY_REQUESTS = 5;

/** A worker's balance, his earlier withdrawals, and the way to request another one. */
export function RitwikiAcc() {
  const account = useAccount();
  const { readAgain: readBalance, ...balance } = useAccountBalance(account);
  const requests = useRequests(account, 100);
  const [sheet, setSheet] = useState<'withdraw' | 'bank' | null>(null);
  const [saved, setSaved] = useState<BankDetails>();
  const { info } = balance;
  const bank = info?.bankDetailsPresent ? (info.bankDetails ?? {}) : saved;
  const { rows } = requests;

  function readAgain() {
    requests.refresh();
    return readBalance();
  }
  const money = { ...balance, readAgain };
  /**
   * Silent: the message of a failure would seem to be about the withdrawal. A list that failed to
   * load isn't read again, because another failure would show a message.
   */
  const renew = useLatestCallback(() => {
    if (requests.answered || requests.loading) requests.renew();
    readBalance();
  });
  // A half-written withdrawal keeps this screen mounted, so the balance must be read again.
  useRefreshOnFocus(() => void readBalance());

  return (
    <PrimaryView>
      <HeaderComponent title={account.title} />
      <PagedList
        list={{ ...requests, refresh: readAgain }}
        rowHeight={70}
        keyOf={(_, index) => String(index)}
        header={
          <>
            <BalanceCard
              money={money}
              hasBank={info || bank ? Boolean(bank) : undefined}
              onWithdraw={() => setSheet('withdraw')}
              onBank={() => setSheet('bank')}
            />
            <View style={styles.title}>
              <PrimaryText role="heading" aria-level={2} style={styles.heading}>
                Previous request
              </PrimaryText>
              <ButtonOpacity
                label="View all req."
                disabled={rows.length < MANY_REQUESTS}
                onPress={() => navigate('prevDetails')}
                style={styles.link}
              />
            </View>
          </>
        }
        headsRows
        renderItem={({ item, index }) => (
          <RequestRow
            request={item}
            date={formatDate(item.appliedOn) ?? item.appliedOn}
            last={index === rows.length - 1}
          />
        )}
        floating={(farDown) => (
          <FloatingButton
            title={`Need help? ${config.supportPhone}`}
            icon={{ name: 'phone-call', type: 'Feather' }}
            iconOnly={farDown}
            onPress={() => dialCall(config.supportPhone)}
          />
        )}
      />
      <WithdrawSheet
        open={sheet === 'withdraw'}
        onClose={() => setSheet(null)}
        money={money}
        onTried={renew}
      />
      <BankSheet
        open={sheet === 'bank'}
        onClose={() => setSheet(null)}
        details={bank}
        onSaved={setSaved}
      />
    </PrimaryView>
  );
}

const styles = StyleSheet.create({
  // With large letters, the heading and the link need a line each.
  title: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 12,
    marginTop: 12,
  },
  heading: { fontFamily: 'Manrope-SemiBold', fontSize: 18 },
  link: { minHeight: 44, marginLeft: 'auto', justifyContent: 'center' },
});
