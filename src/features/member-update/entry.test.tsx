import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, View } from 'react-native';

import { navigate, navigationRef } from '@/common/navigation';
import { AuthProvider } from '@/session/context';

import { playService, sealed } from '../../../tests/service';
import { UpdateScreen } from './index';

const Root = createStackNavigator();
const settle = () => act(() => jest.advanceTimersByTimeAsync(1000));
const suggestedName = () => screen.getByLabelText("Suggested member's name");

async function openForm(memberData: object) {
  render(
    <AuthProvider>
      <NavigationContainer ref={navigationRef} navigationInChildEnabled>
        <Root.Navigator screenOptions={{ headerShown: false }}>
          <Root.Screen name="Elsewhere" component={View} />
          <Root.Screen name="Update" component={UpdateScreen} />
        </Root.Navigator>
      </NavigationContainer>
    </AuthProvider>,
  );
  act(() => navigate('Update', { screen: 'UpdateStepper', memberData }));
  await settle();
}

test.each([
  ['another record', { screen: 'UpdateStepper', memberData: { memberKey: 2, fullName: 'Bimal' } }],
  ['a serial number', { upDateKey: 2 }],
])('%s opened over a half-filled form leaves it as it was', async (_, params) => {
  playService(() => sealed({ data: [{ memberKey: 2, fullName: 'Bimal' }] }));
  await openForm({ memberKey: 1, fullName: 'Asha' });
  fireEvent.changeText(suggestedName(), 'Usha');

  act(() => navigate('Update', params));
  await settle();
  screen.getByText('Bimal');

  act(() => void DeviceEventEmitter.emit('hardwareBackPress'));
  await settle();
  expect(screen.queryByText('Bimal')).toBeNull();
  expect(suggestedName()).toHaveDisplayValue('Usha');
});
