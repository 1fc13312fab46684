import { StyleSheet, View } from 'react-native';

import { URLS } from '@/api/urls';
import { daysAgo } from '@/common/dates';
import { compactObject } from '@/common/form';
import { PermissionsMapper } from '@/common/permission-names';
import { uiArea } from '@/shared-views/areas/records';
import { Section } from '@/shared-views/cards/record-card';
import { EffortLine, type Effort } from '@/shared-views/efforts/effort-line';
import { AppImages } from '@/ui/icons/images';
import { PrimaryText } from '@/ui/text';

import { behind } from '../detail-screens';
import type { Report } from '../records';

type LeaderBoards = { [Level in 'fw' | 'da' | 'su' as `${Level}LeaderBoard`]?: Effort[] | null };

const boards = [
  { level: 'fw', title: 'TOP FIELD LEVEL USERS', count: 'totalUpdateCount' },
  { level: 'da', title: 'TOP DISTRICT LEVEL USERS', count: 'totalReviewCount' },
  { level: 'su', title: 'TOP SUPER USERS', count: 'totalReviewCount' },
] as const;

type Board = (typeof boards)[number] & { leaders: Effort[] };

const SHOWN = 5;

/** Yesterday's work isn't counted yet, so the query takes the day before. */
const adjustLeaderBoardDate = (day: string) => (day === daysAgo(1) ? daysAgo(2) : day);

/** Who has done the most in the area on screen. */
export const leaderboard: Report<Board> = {
  url: URLS.UsereffortsLeaderBoardURL,
  query: ({ at, filter: { fromDate, toDate } }) => ({
    ...uiArea(at),
    filterBy: 'all',
    fromDate: adjustLeaderBoardDate(fromDate),
    toDate: adjustLeaderBoardDate(toDate),
  }),
  rowsOf: ([answer]: LeaderBoards[]) =>
    boards.flatMap((board) => {
      const leaders = answer?.[`${board.level}LeaderBoard`];
      return leaders ? [{ ...board, leaders: leaders.slice(0, SHOWN) }] : [];
    }),
  card({ level, title, count, leaders }, { at, applied, rightsIn }) {
    const permissions = rightsIn(at);
    if (level === 'su' && !permissions.includes(PermissionsMapper.CAN_SEE_ACTIVE_DATUM)) {
      return <></>;
    }
    const { fromDate, toDate } = applied;
    const data = { ...compactObject(uiArea(at)), filterBy: level, fromDate, toDate };
    const open = behind('EffortDetails', { data, permissions });
    return (
      <View style={styles.board}>
        <Section title={title} icon={AppImages.arrowInReport} onPress={open}>
          {leaders.map((leader, index) => (
            <EffortLine key={index} user={leader} count={leader[count] ?? 0} />
          ))}
          {!leaders.length && <PrimaryText style={styles.nobody}>No Data Found</PrimaryText>}
        </Section>
      </View>
    );
  },
  lines: 7,
  refreshed: 'ALL_REPORT_REFRESH_DATE',
  filter: {
    hasShortTexts: (everywhere) => everywhere,
    fields: () => ['leaderboardDays'],
    holds: () => true,
  },
};

const styles = StyleSheet.create({
  board: { marginBottom: 16 },
  nobody: { textAlign: 'center', padding: 12 },
});
