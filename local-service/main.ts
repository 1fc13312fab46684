import path from 'node:path';

import { samples } from './registry';
import { createService } from './service';
import { SAMPLE_PASSWORD } from './users';

const port = Number(process.env.PORT ?? 8080);
const webFolder = path.resolve(process.env.KX_WEB_FOLDER ?? 'dist');

/** Untrusted text may hold control characters that steer the terminal. */
const printable = (text: string) => text.replace(/[\p{C}\p{Zl}\p{Zp}]/gu, '\uFFFD');

createService({ port, host: process.env.HOST || undefined, webFolder, members: 5000 }).then(
  ({ address, store }) => {
    // While developing, the app is opened at Metro's address, where it reloads.
    const opened = process.env.KX_ADDRESS ?? address;
    console.log(
      `\nKX runs on ${opened}\n\nSample users, all with the password ${SAMPLE_PASSWORD}:`,
    );
    for (const { email, shows } of store.users) {
      if (shows) console.log(`  ${email.padEnd(24)}${shows}`);
    }
    const { updatable, family } = samples;
    console.log(`\nTry the serial number ${updatable}, the name Das or the family code ${family}.`);
    console.log('\nOne-time codes appear below. Ctrl+C ends the service.\n');
    store.announce = (text) => console.log(printable(text));
  },
  (error) => {
    console.error(`KX can't start on port ${port}: ${error.message}`);
    process.exitCode = 1;
  },
);
