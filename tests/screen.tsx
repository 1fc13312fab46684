import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { DeviceEventEmitter } from 'react-native';

import { queryClient } from '@/api/query-client';

/** Lets time pass, in which answers come and layers open or close. */
export const wait = (ms = 1000) => act(() => jest.advanceTimersByTimeAsync(ms));

export const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

/** The phone's own back button. */
export const pressBack = () => act(() => void DeviceEventEmitter.emit('hardwareBackPress'));

/** Wraps what a test draws without the whole app. */
export const WithQueries = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);
