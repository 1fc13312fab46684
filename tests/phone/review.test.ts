import { samples } from '../../local-service/registry';
import { findMember } from '../../local-service/shared/members';
import { closeKeyboard, press, see, signIn, store, type } from './phone';

test('a reviewer corrects an address, closes the keyboard by its own key, follows a message, and decides', async () => {
  await signIn('nation');
  const member = findMember(store, samples.updatedByAnother);
  member.permanentAddressLine1 = '12, STATION ROAD\r\nKRISHNAGAR';
  await press('Menu');
  await press('Review Data');
  await press('Search by serial no.');
  await type('Search by Sl. No', String(samples.updatedByAnother));
  await press('Search');
  await press('Manage');
  const address = 'House No./Street/Village';
  await type(address, 'x', 'KRISHNAGAR');
  await type(address, 'KRISHNAGAR', 'x');
  await closeKeyboard();
  await see('Approve');
  await type(address, 'near\nwater tank', 'KRISHNAGAR');
  await closeKeyboard();
  // What a tapped push message does.
  require('../../src/ui/layers/overlay').closeLayers();
  require('../../src/common/navigation').openByName('view_notifications');
  await see('Notifications');
  await press('Menu');
  await press('Review Data');
  await press('Check');
  await press('Yes, check');
  await see('Record checked successfully');
  expect(member.permanentAddressLine1).toBe('12, STATION ROAD near water tank');
});
