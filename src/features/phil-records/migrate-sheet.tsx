import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAction } from '@/api/use-action';
import { AreaFields } from '@/shared-views/areas/area-fields';
import type { Area } from '@/shared-views/areas/records';
import { PrimaryButton } from '@/ui/buttons';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';

import { inSimpleToast, migrateRecord, type Listed } from './queries';
import { areaTexts } from './records';

type Props = {
  open: boolean;
  onClose: () => void;
  listed: Listed;
  /** Must close the sheet, too. */
  onMigrated: (message: string, listed: Listed) => void;
  onFailure: () => void;
};

/** Moves a record to the district where the person lives. */
export function MigrateBottomModal(props: Props) {
  const { open, onClose, listed, onMigrated, onFailure } = props;
  const [to, setTo] = useState<Area>({});
  const { run, isBusy } = useAction(migrateRecord, {
    keyOf: (migration) => migration.record.id,
    onSuccess: onMigrated,
    onSuccessAfterUnmount: onMigrated,
    onFailure: ({ record }) => {
      // A race: the sheet may show another record by the time of the response.
      if (record.id === listed.record.id) onClose();
      onFailure();
    },
    meta: inSimpleToast,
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
            busy={isBusy(listed.record.id)}
            onPress={() => run({ ...listed, to })}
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
