import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { CardRows } from '@/shared-views/cards/card-rows';
import { Expandable } from '@/ui/expandable';
import { PrimaryText } from '@/ui/text';

import { isWholeArea } from '../records';
import type { groupByRoleAndState } from './records';

type States = ReturnType<typeof groupByRoleAndState> extends Map<string, infer Each> ? Each : never;

/** One role of the user, with the areas in which he has it. */
export const RoleAreas = ({ role, states }: { role: string; states: States }) => (
  <Expandable title={role}>
    <View style={styles.states}>
      {[...states].map(([state, districts]) => (
        <View key={state} style={styles.state}>
          <StateName>{isWholeArea(state) ? 'ALL STATES' : state}</StateName>
          <CardRows
            rows={[...districts].map(([district, statuses]) => ({
              label: isWholeArea(district) ? 'ALL DISTRICTS' : district,
              value: statuses.join('\n'),
            }))}
          />
        </View>
      ))}
    </View>
  </Expandable>
);

function StateName({ children }: { children: string }) {
  const { titleText, buttonBackground } = useThemeColors();
  const column = [styles.column, { color: buttonBackground }];
  return (
    <>
      <PrimaryText style={[styles.name, { color: titleText }]}>{children}</PrimaryText>
      <View style={styles.columns}>
        <PrimaryText style={column}>District</PrimaryText>
        <PrimaryText style={column}>Status</PrimaryText>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  states: { padding: 12, gap: 20 },
  state: { gap: 8 },
  name: { textAlign: 'center', textDecorationLine: 'underline' },
  columns: { flexDirection: 'row', justifyContent: 'space-between' },
  column: { fontSize: 14 },
});
