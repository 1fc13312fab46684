import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAction } from '@/api/use-action';
import { AreaFields } from '@/shared-views/areas/area-fields';
import type { Area } from '@/shared-views/areas/records';
import { PrimaryButton } from '@/ui/buttons';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';

import { migrateRecord, told } from './queries';
import { areaTexts, type PhilRecord } from './records';

type Props = {
  open: boolean;
  onClose: () => void;
  record: PhilRecord;
  /** Where the user found it. */
  from: Area;
  onMigrated: (message: string, record: PhilRecord) => void;
  onFailure: () => void;
};

/** Moves a record to the district where the person lives. */
export function MigrateBottomModal(props: Props) {
  const { open, onClose, record, from, onMigrated, onFailure } = props;
  const [to, setTo] = useState<Area>({});
  /** A race: the sheet may show another record by the time of the response. */
  function closeFor(moved: PhilRecord) {
    if (moved.id === record.id) onClose();
  }
  const { run, isBusy } = useAction(migrateRecord, {
    keyOf: (migration) => migration.record.id,
    onSuccess: (message, { record: moved }) => {
      closeFor(moved);
      onMigrated(message, moved);
    },
    onLeft: (message, { record: moved }) => onMigrated(message, moved),
    onFailure: ({ record: moved }) => {
      closeFor(moved);
      onFailure();
    },
    meta: told,
  });
  return (
    <Sheet
      open={open}
      onClose={onClose}
      onClosed={() => setTo({})}
      title="Migrate data"
      height="95%"
      footer={
        <View style={styles.buttons}>
          <PrimaryButton outlined title="Cancel" onPress={onClose} style={styles.button} />
          <PrimaryButton
            title="Migrate"
            disabled={!to.state || !to.district}
            busy={isBusy(record.id)}
            onPress={() => run({ record, area: from, to })}
            style={styles.button}
          />
        </View>
      }
    >
      <SheetScroll>
        <AreaFields area={to} onChange={setTo} texts={areaTexts} />
      </SheetScroll>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
