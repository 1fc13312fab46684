import { StyleSheet, View } from 'react-native';

import { useMemberSearches } from '@/features/member-search';
import { Sheet, useSheetHeight } from '@/ui/layers/sheet';

type Searched = {
  /** The record's name, which is searched for as soon as the sheet opens. */
  name: string;
  onChoose: (serial: string) => void;
};

/** Looks through all members for the one whom a phil record is about. */
export const SearchModal = (props: Searched & { open: boolean; onClose: () => void }) => (
  <Sheet open={props.open} onClose={props.onClose} title="Master search" height="95%" drag={false}>
    <Searches name={props.name} onChoose={props.onChoose} />
  </Sheet>
);

function Searches({ name, onChoose }: Searched) {
  const height = useSheetHeight();
  const { chips, box, body } = useMemberSearches({ name, whileTyping: true, onChoose });
  return (
    <View style={[styles.searches, { height }]}>
      <View style={styles.top}>
        {chips}
        {box}
      </View>
      {body}
    </View>
  );
}

const styles = StyleSheet.create({
  searches: { flexShrink: 1 },
  top: { gap: 12, paddingHorizontal: 20, paddingBottom: 12 },
});
