import { shareAsync } from 'expo-sharing';
import { AppState } from 'react-native';

const MOMENT_MS = 1000;
const LONGEST_SHARE_MS = 30_000;

/**
 * Pending until the app has been in front for a moment. The moment begins again when the user
 * returns to the app and when a sheet closes. After it an iPhone's last sheet has slid away, and a
 * user who was away for too long is signed out.
 */
let inFront: Promise<void> | undefined;
let arrive = () => {};
let timer: ReturnType<typeof setTimeout> | undefined;

function waitAnew() {
  clearTimeout(timer);
  inFront ??= new Promise((resolve) => {
    arrive = () => {
      inFront = undefined;
      resolve();
    };
  });
  const isAway = ['background', 'inactive'].includes(AppState.currentState);
  if (!isAway) timer = setTimeout(arrive, MOMENT_MS);
}
AppState.addEventListener('change', waitAnew);
waitAnew();

/** Resolves when the share sheet that was asked for last is closed. */
let lastSheet = Promise.resolve();

/**
 * Opens the share sheet once no other one is open: Android would refuse a second one. Resolves when
 * the user has shared the file or closed the sheet.
 */
export async function shareFile(address: string, mimeType: string, check: () => void) {
  const before = lastSheet;
  let close = () => {};
  lastSheet = new Promise((resolve) => (close = resolve));
  try {
    await before;
    await inFront;
    check();
    // An iPhone that fails to open the sheet never answers: the next sheet must not wait for it.
    setTimeout(close, LONGEST_SHARE_MS);
    await shareAsync(address, { mimeType });
  } finally {
    waitAnew();
    close();
  }
}
