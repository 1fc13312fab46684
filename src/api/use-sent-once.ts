import { useState } from 'react';

import { mayBeDone } from './api-error';

/**
 * A write that does harm when it is done twice. One that got no answer may have gone through all the
 * same: before it is sent again, `look` gives what the service has of it by now, or null.
 */
export function useSentOnce<Args extends unknown[], Result>(
  send: (...args: Args) => Promise<Result>,
  look: (...args: Args) => Promise<Result | null>,
) {
  const [isUnsure, setUnsure] = useState(false);
  return async (...args: Args): Promise<Result> => {
    try {
      const result = (isUnsure ? await look(...args) : null) ?? (await send(...args));
      setUnsure(false);
      return result;
    } catch (error) {
      if (!isUnsure) setUnsure(mayBeDone(error));
      throw error;
    }
  };
}
