import { Image, StyleSheet, View } from 'react-native';

import { URLS } from '@/api/urls';
import { formatDateOnly } from '@/common/dates';
import { compactObject } from '@/common/form';
import { formatNumber } from '@/common/numbers';
import { PermissionsMapper } from '@/common/permission-names';
import { allCapsToTitleCase, getStateCode } from '@/common/text';
import { useThemeColors } from '@/common/theme';
import { uiArea } from '@/shared-views/areas/records';
import { Section } from '@/shared-views/cards/record-card';
import { AppImages } from '@/ui/icons/images';
import { PrimaryText } from '@/ui/text';

import { behind } from '../behind';
import type { Report } from '../records';

type Leader = {
  fullName?: string | null;
  /** In capitals. */
  state?: string | null;
  district?: string | null;
  totalUpdateCount?: number | null;
  totalReviewCount?: number | null;
};

type LeaderBoards = { [Level in 'fw' | 'da' | 'su' as `${Level}LeaderBoard`]?: Leader[] | null };

const boards = [
  { level: 'fw', title: 'TOP FIELD LEVEL USERS', count: 'totalUpdateCount' },
  { level: 'da', title: 'TOP DISTRICT LEVEL USERS', count: 'totalReviewCount' },
  { level: 'su', title: 'TOP SUPER USERS', count: 'totalReviewCount' },
] as const;

type Board = (typeof boards)[number] & { leaders: Leader[] };

const SHOWN = 5;

/** Yesterday's work isn't counted yet: the service is asked for the day before. */
function adjustLeaderBoardDate(day: string) {
  const [yesterday, before] = [1, 2].map((days) => {
    const date = new Date();
    date.setDate(date.getDate() - days);
    return formatDateOnly(date);
  });
  return day === yesterday ? before : day;
}

/** Who has done the most in the area on screen. */
export const leaderboard: Report<Board> = {
  url: URLS.UsereffortsLeaderBoardURL,
  query: ({ at, filter: { fromDate, toDate } }) => ({
    ...uiArea(at),
    filterBy: 'all',
    fromDate: adjustLeaderBoardDate(fromDate),
    toDate: adjustLeaderBoardDate(toDate),
  }),
  rowsOf: (answer: LeaderBoards | undefined) =>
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
        <Section title={title} icon={open && AppImages.arrowInReport} onPress={open}>
          {leaders.map((leader, index) => (
            <LeaderLine key={index} leader={leader} count={leader[count]} />
          ))}
          {!leaders.length && <PrimaryText style={styles.nobody}>No Data Found</PrimaryText>}
        </Section>
      </View>
    );
  },
  lines: 7,
  refreshed: 'ALL_REPORT_REFRESH_DATE',
  filter: { fields: () => ['leaderboardDays'], holds: () => true },
};

type LineProps = { leader: Leader; count?: number | null };

function LeaderLine({ leader: { fullName, district, state }, count }: LineProps) {
  const { secondaryText, titleText } = useThemeColors();
  return (
    <View style={styles.leader}>
      <Image aria-hidden source={AppImages.defaultProfPic} style={styles.picture} />
      <View style={styles.who}>
        <PrimaryText numberOfLines={1} style={{ color: titleText }}>
          {allCapsToTitleCase(fullName)}
        </PrimaryText>
        <PrimaryText numberOfLines={1} style={[styles.place, { color: secondaryText }]}>
          {[allCapsToTitleCase(district), getStateCode(state)].filter(Boolean).join(', ')}
        </PrimaryText>
      </View>
      <PrimaryText style={[styles.count, { color: titleText }]}>
        {formatNumber(count ?? 0)}
      </PrimaryText>
    </View>
  );
}

const styles = StyleSheet.create({
  board: { marginBottom: 16 },
  leader: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  picture: { width: 42, height: 42 },
  who: { flex: 1 },
  place: { fontSize: 14 },
  count: { minWidth: 55, textAlign: 'right', fontFamily: 'Manrope-SemiBold' },
  nobody: { textAlign: 'center', padding: 12 },
});
