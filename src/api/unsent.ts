import { create } from 'zustand';

/**
 * What was sent and hasn't arrived yet: the arguments of each write's last try, by the write's name
 * and its record. Module state, because it must outlive an unmount; cleared at sign-out.
 */
export const useUnsent = create<Record<string, Record<string, unknown[]>>>(() => ({}));

export const forgetUnsent = () => useUnsent.setState({}, true);

type Key = string | number | undefined;

export const keepUnsent = (name: string, key: Key, args: unknown[]) =>
  useUnsent.setState((all) => ({ [name]: { ...all[name], [String(key)]: args } }));

/** For what has arrived, was given up, or is settled otherwise. */
export const dropUnsent = (name: string, key: Key) =>
  useUnsent.setState((all) => {
    const { [String(key)]: kept, ...rest } = all[name] ?? {};
    return kept ? { [name]: rest } : all;
  });
