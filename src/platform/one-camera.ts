import { Platform } from 'react-native';

/**
 * How long a camera may take to open. After that it covers the app, so a press means that it has
 * closed without an answer, and the next one may open: an iPhone's gallery closes before its photo
 * has come from iCloud, and if Android has destroyed the activity, there is never an answer.
 */
const longestStart = () => (Platform.OS === 'ios' ? 3000 : 60_000);

let pending: { since: number } | null = null;

/**
 * Allows one camera, scanner or gallery at a time, from the press on: Android's scanner gives every
 * page to its last caller. `take` doesn't run while another call waits for its picture. All that
 * calls `pickImage` or `scanPage` must go through here.
 */
export async function withCamera(take: () => Promise<void>) {
  if (pending && Date.now() - pending.since < longestStart()) return;
  const own = (pending = { since: Date.now() });
  try {
    await take();
  } finally {
    if (pending === own) pending = null;
  }
}

/** Lets the next one open while this one's picture is still being made smaller, or checked. */
export function releaseCamera() {
  pending = null;
}
