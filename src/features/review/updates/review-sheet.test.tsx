import { fireEvent, render, screen } from '@testing-library/react-native';

import { PermissionsMapper } from '@/common/permission-names';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait, WithQueries } from '../../../../tests/screen';
import { playService, sealed } from '../../../../tests/service';
import type { MemberUnderReview } from './records';
import { ReviewSheet } from './review-sheet';

test('nothing is decided while another ritwik is looked up, nor sent with the former one’s code', async () => {
  let answer = () => {};
  playService(
    () =>
      new Promise((resolve) => {
        answer = () => resolve(sealed({ data: [{ dwd_worker_name: 'Dilip Roy' }] }));
      }),
  );
  const record: MemberUnderReview = {
    memberKey: 1,
    recordStatus: 5,
    suggestedRitwikName: 'Anil Das',
    suggestedRitwikCode: 'RC1001',
  };
  const decide = jest.fn();
  render(
    <WithQueries>
      <ReviewSheet
        open
        record={record}
        rights={[PermissionsMapper.CAN_FW_UPDATE_REVIEW, PermissionsMapper.CAN_CHECK]}
        onClose={() => {}}
        busy={false}
        onDecide={decide}
      />
      <OverlayHost />
    </WithQueries>,
  );
  await wait();
  const check = () => screen.queryByRole('button', { name: 'Check' });
  expect(check()).not.toBeNull();
  fireEvent.changeText(screen.getByLabelText('Suggested Ritwik Name'), 'Dil');
  expect(check()).toBeNull();
  await wait();
  expect(check()).toBeNull();
  answer();
  await wait();
  press('Dilip Roy');
  await wait();
  press('Check');
  await wait();
  press('Yes, check');
  expect(decide.mock.lastCall?.[1]).toMatchObject({
    suggestedRitwikName: 'Dilip Roy',
    suggestedRitwikCode: null,
  });
});
