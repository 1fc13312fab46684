/** One announcement to all users. */
export type Notice = {
  title: string;
  /** As it is shown. */
  date: string;
  /** The name of the document that came with it. */
  file?: string;
  descriptions: string;
};

const greeting = 'Dear users,';
const update =
  'We have added new features. Please update the KX mobile application to the latest version.';
const reload =
  'If you use the web portal or its mobile web version, please reload your pages two or three times. On the mobile web version, clear the cached data first.';
const thanks = 'Thank you for your work.';

const descriptions = [greeting, update, reload, thanks].join('\n\n');

export const notices: readonly Notice[] = [
  {
    title: 'Important! Please update kx application & portal',
    date: '19 Mar 2024',
    file: 'Fieldworker-websiteflow.pdf',
    descriptions,
  },
  { title: 'Important! Server down notification', date: '12 Feb 2024', descriptions },
  { title: 'New features & updates', date: '23 Jan 2024', descriptions },
  {
    title: 'Important! All India devotees record updated',
    date: '17 Dec 2023',
    file: 'Fieldworker-websiteflow.pdf',
    descriptions,
  },
  {
    title: 'Important! Please update kxapplication & portal',
    date: '25 Nov 2023',
    descriptions,
  },
  { title: 'Important! Server down notification', date: '10 Sep 2023', descriptions },
  {
    title: 'Important! All India devotees record updated',
    date: '19 Oct 2022',
    file: 'Fieldworker-websiteflow.pdf Fieldw',
    descriptions,
  },
];
