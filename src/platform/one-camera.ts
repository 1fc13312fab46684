import { Platform } from 'react-native';

/**
 * How long a camera may take to open. From then on it covers the app, which gets no press. One that
 * comes all the same counts: an iPhone's gallery closes before its photo has come from iCloud, and
 * where Android has destroyed the activity there is never an answer.
 */
const longestStart = () => (Platform.OS === 'ios' ? 3000 : 60_000);

let pending: { since: number } | null = null;

/**
 * One camera, scanner or gallery at a time, from the press on: Android's scanner gives every page to
 * its last caller. `take` isn't run while another one waits for its picture. Whatever calls `pickImage`
 * or `scanPage` starts here.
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

/** The next one may open while this one's picture is still made smaller, or checked. */
export function releaseCamera() {
  pending = null;
}
