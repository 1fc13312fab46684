import { useEffect, useEffectEvent } from 'react';
import { create } from 'zustand';

type Sent = { args: unknown[]; inFlight: boolean };

/**
 * What was sent and hasn't arrived yet: the arguments of each write's last try, by the write's name
 * and its record. Module state, because it must outlive an unmount; cleared at sign-out.
 */
export const useUnsent = create<Record<string, Record<string, Sent>>>(() => ({}));

export const forgetUnsent = () => useUnsent.setState({}, true);

type Key = string | number | undefined;

const sentFor = (name: string, key: Key, all = useUnsent.getState()) => all[name]?.[String(key)];

/** Whether the write is in flight, also from a screen that was left. */
export const isInFlight = (name: string, key: Key) => sentFor(name, key)?.inFlight ?? false;

/** The same for a component beside the form, which re-renders with it. */
export const useIsInFlight = (name: string, key: Key) =>
  useUnsent((all) => sentFor(name, key, all)?.inFlight ?? false);

export const keepUnsent = (name: string, key: Key, args: unknown[], inFlight = false) =>
  useUnsent.setState((all) => ({ [name]: { ...all[name], [String(key)]: { args, inFlight } } }));

/** For what has arrived, was given up, or is settled otherwise. */
export const dropUnsent = (name: string, key: Key) =>
  useUnsent.setState((all) => {
    const { [String(key)]: kept, ...rest } = all[name] ?? {};
    return kept ? { [name]: rest } : all;
  });

/**
 * For a form that goes with its screen. A new one gets what is still on its way, since the stored
 * record is the one before; what has failed is given up when the user leaves.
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
