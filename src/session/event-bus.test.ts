import { dispatchAction, registerListener, STAGNANT_ACTION } from './event-bus';

test('listeners hear of a change in the order in which they registered, until they leave', () => {
  const heard: string[] = [];
  const listen = (name: string) =>
    registerListener(({ payload }) => heard.push(`${name}${payload}`));
  const visited = (payload: number) => dispatchAction({ type: STAGNANT_ACTION.ADD_VISIT, payload });

  const leave = listen('a');
  listen('b');
  const leaveThird = registerListener(() => {
    leaveThird();
    listen('c');
  });
  visited(1);
  leave();
  leave();
  visited(2);
  expect(heard).toEqual(['a1', 'b1', 'b2', 'c2']);
});
