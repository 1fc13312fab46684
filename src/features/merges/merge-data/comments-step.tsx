import { useQuery } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';

import { isRemark, plainSigns } from '@/common/input';
import { joinNames } from '@/common/text';
import { useThemeColors } from '@/common/theme';
import { Section } from '@/shared-views/cards/record-card';
import type { StepProps } from '@/ui/forms/step-form';
import { TextInput } from '@/ui/forms/text-input';
import { PrimaryText } from '@/ui/text';

import { familyHistory, serialHistory } from '../queries';
import { isSame } from '../records';
import type { MergeForm } from './records';
import { buildMergeRequest } from './request';

const LONGEST = 120;

/** A last look at the request, and the worker's comments on it. */
export function Comments({ form }: StepProps<MergeForm>) {
  const { comments = '' } = form.state.data;
  const { secondaryText } = useThemeColors();
  return (
    <>
      <PrimaryText>Please add any further details or comment for this merge request</PrimaryText>
      <Summary {...form.state.data} />
      <View>
        <View style={styles.head}>
          <PrimaryText aria-hidden>Comments</PrimaryText>
          <PrimaryText style={{ color: secondaryText }}>
            {comments.length}/{LONGEST}
          </PrimaryText>
        </View>
        <TextInput
          aria-label="Comments"
          placeholder="Add relevant comments"
          autoCapitalize="characters"
          returnKeyType="next"
          multiline
          maxLength={LONGEST}
          value={comments}
          clean={plainSigns}
          accepts={isRemark}
          onChangeText={(text) => form.setField('comments', text)}
        />
      </View>
    </>
  );
}

/** What is sent, read from the request itself. */
function Summary(form: MergeForm) {
  const serials = useQuery(serialHistory(form.subject)).data;
  const families = useQuery(familyHistory(form.subject)).data;
  const request = serials && families && buildMergeRequest(form, serials, families);
  if (!request) return null;
  const { slMergeReqData, fcMergeReqData } = request;
  const nameOf = (serial: string | number) =>
    [...form.serials, ...serials.records].find(({ memberKey }) => isSame(memberKey, serial))
      ?.fullName ?? form.subject.fullName;
  return (
    <>
      {slMergeReqData && (
        <Section
          title="Serial numbers"
          rows={slMergeReqData.mergeRequestMemKeys.map((serial) => ({
            label: nameOf(serial),
            value: serial,
          }))}
        />
      )}
      {fcMergeReqData && (
        <Section
          title="Family codes"
          rows={fcMergeReqData.fcData.map(({ memName, sn, fc, isPrimary }) => ({
            label: joinNames(memName, sn),
            value: isPrimary ? `${fc} (primary)` : fc,
          }))}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: 8 },
});
