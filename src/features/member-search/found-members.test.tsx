import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';

import type { PagedRows } from '@/api/use-paged-list';

import { wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { FoundMembers } from './found-members';
import type { MemberSearchHit } from './records';

jest.mock('@/shared-views/members/use-status-text', () => ({ useStatusText: () => String }));

const mockDrawn = jest.fn();
jest.mock('@/shared-views/cards/record-card', () => {
  const { RecordCard } = jest.requireActual('@/shared-views/cards/record-card');
  return {
    RecordCard: (card: ComponentProps<typeof RecordCard>) => {
      mockDrawn(card.rows[0].value);
      return <RecordCard {...card} />;
    },
  };
});

test('a record that is being opened draws its own card again, not the others', async () => {
  playService(() => sealed({ data: [] }));
  const rows = ['1', '2', '3'].map((mk) => ({ mk }));
  const list = { rows, answered: true } as PagedRows<MemberSearchHit>;
  render(<FoundMembers list={list} />, { wrapper: WithQueries });
  await wait();
  mockDrawn.mockClear();
  fireEvent.press(screen.getAllByText('More details')[1]);
  await wait();
  expect(new Set(mockDrawn.mock.calls.flat())).toEqual(new Set(['2']));
});
