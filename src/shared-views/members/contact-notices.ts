/** What a user must know before a member's phone number shows. */
export type ContactNotice = {
  points: { title: string; text: string }[];
  /** The caption of the button that dials. */
  call: string;
  /** A tap beside the notice closes it. */
  backdropCloses?: boolean;
};

const privacy = {
  title: 'Privacy concerns',
  text: 'You are aware that sharing personal information may involve certain privacy risks, and you willingly assume those risks.',
};

export const privacyNotice: ContactNotice = { points: [privacy], call: 'call now' };

/** For the lists that a field worker calls members from. */
export const responsibilityNotice: ContactNotice = {
  points: [
    {
      title: 'Sole responsibility',
      text: 'You are solely responsible for any consequences from accessing this number.',
    },
    {
      title: 'Misuse disclaimer',
      text: 'Misuse of this number may result in strict action.',
    },
    {
      title: 'Privacy',
      text: 'Sharing personal information carries inherent privacy risks, which you accept.',
    },
  ],
  call: 'Call now',
  backdropCloses: true,
};

/** For numbers of whole families. */
export const familyNotice: ContactNotice = {
  points: [
    {
      title: 'Sole responsibility ',
      text: 'You understand and accept that you are solely responsible for any consequences that mat arise from providing access to the phone number.',
    },
    {
      title: 'Misuse Disclaimer',
      text: 'If you misuse this number you are responsible, and strict actions will be taken.',
    },
    privacy,
  ],
  call: 'call now',
};
