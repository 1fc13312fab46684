import { useQuery } from '@tanstack/react-query';
import { useRef, useState, type ReactNode } from 'react';
import { Keyboard } from 'react-native';

import { getRows } from '@/api/client';
import type { FailureMeta } from '@/api/failures';
import { URLS } from '@/api/urls';
import { useApplied } from '@/api/use-applied';
import { PrimaryButton } from '@/ui/buttons';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';

import { DevoteeDtails } from './member-details';
import type { MemberDetails } from './records';

/** The member whose record is wanted, as a row of a list identifies him. */
type Wanted = { serial: string; state?: string };

type Options = {
  showUpdatedBy?: boolean;
  onContact?: (member: MemberDetails) => void;
  failure?: FailureMeta;
  /** Draws the loaded records, in place of the usual full view. */
  draw?: (records: MemberDetails[]) => ReactNode;
  /** A button below the records. Its `onPress` runs once the sheet is gone. */
  action?: (records: MemberDetails[]) => { title: string; onPress: () => void } | undefined;
};

/**
 * Loads a member's full record and shows it in a sheet: draw `sheet` in the screen. When two
 * requests race, the newer one wins.
 */
export function useMemberDetails(options: Options = {}) {
  const { showUpdatedBy, onContact, failure, draw, action } = options;
  const { applied: wanted, apply } = useApplied<Wanted>();
  const [closed, setClosed] = useState<typeof wanted>(null);
  const { data: records, isFetching } = useQuery({
    queryKey: ['memberDetails', wanted],
    queryFn: ({ signal }) => {
      const { serial, state } = wanted!.query;
      return getRows<MemberDetails>(URLS.devoteeDetailsURL, {
        path: { memKey: serial },
        query: { state },
        signal,
      });
    },
    enabled: wanted !== null,
    meta: failure,
  });
  const next = records && action?.(records);

  function show(member: Wanted) {
    Keyboard.dismiss();
    apply(member);
  }

  const follows = useRef<() => void>(undefined);
  const close = (then?: () => void) => {
    follows.current = then;
    setClosed(wanted);
  };

  const sheet = (
    <Sheet
      open={records !== undefined && closed !== wanted}
      onClose={() => close()}
      onClosed={() => follows.current?.()}
      title={`Dikshyarthi’s details\u00A0-\n${records?.[0]?.memberKey ?? wanted?.query.serial ?? ''}`}
      height="92%"
      footer={next && <PrimaryButton title={next.title} onPress={() => close(next.onPress)} />}
    >
      <SheetScroll>
        {records && draw
          ? draw(records)
          : records?.map((member, index) => (
              <DevoteeDtails
                key={index}
                member={member}
                showUpdatedBy={showUpdatedBy}
                onContact={onContact}
              />
            ))}
      </SheetScroll>
    </Sheet>
  );

  return { show, loadingSerial: isFetching ? wanted?.query.serial : undefined, sheet };
}
