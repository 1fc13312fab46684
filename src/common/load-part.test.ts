import { loadPart } from './load-part';

const failure = (name: string) => Object.assign(new Error('failed'), { name });

test('a part that the connection has lost is asked for again, a broken one is not', async () => {
  const load = jest.fn(async () => 'App').mockRejectedValueOnce(failure('AsyncRequireError'));
  const loaded = loadPart(load);
  await jest.advanceTimersByTimeAsync(2000);
  expect(await loaded).toBe('App');

  await expect(loadPart(() => Promise.reject(failure('TypeError')))).rejects.toThrow('failed');
});
