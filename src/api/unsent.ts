import { useEffect, useEffectEvent } from 'react';
import { create } from 'zustand';

type Sent = { args: unknown[]; inFlight: boolean };

/**
 * Writes that haven't arrived yet: the arguments of each write's last try, by the write's name and
 * its record. Module state, because it must outlive an unmount; cleared at sign-out.
 */
export const useUnsent = create<Record<string, Record<string, Sent>>>(() => ({}));

export const forgetUnsent = () => useUnsent.setState({}, true);

type Key = string | number | undefined;

const sentFor = (name: string, key: Key, all = useUnsent.getState()) => all[name]?.[String(key)];

/** Whether the write is in flight, even if the user has left the screen that sent it. */
export const isInFlight = (name: string, key: Key) => sentFor(name, key)?.inFlight ?? false;

/** `isInFlight` as a hook: the component re-renders when the result changes. */
export const useIsInFlight = (name: string, key: Key) =>
  useUnsent((all) => sentFor(name, key, all)?.inFlight ?? false);

export const keepUnsent = (name: string, key: Key, args: unknown[], inFlight = false) =>
  useUnsent.setState((all) => ({ [name]: { ...all[name], [String(key)]: { args, inFlight } } }));

/** Call it when the write has arrived, was given up, or is settled otherwise. */
export const dropUnsent = (name: string, key: Key) =>
  useUnsent.setState((all) => {
    const { [String(key)]: kept, ...rest } = all[name] ?? {};
    return kept ? { [name]: rest } : all;
  });

/**
 * For a form that is lost with its screen. A new form starts with what was in flight when the user
 * left, as the stored record may lack it; what had failed by then is given up.
 */
export function useResume<Data>(name: string, key: Key, resume: (sent: Data) => void) {
  const begin = useEffectEvent(() => {
    const sent = sentFor(name, key);
    if (sent) resume(sent.args[0] as Data);
  });
  useEffect(() => {
    begin();
    return () => {
      if (!isInFlight(name, key)) dropUnsent(name, key);
    };
  }, [name, key]);
}
