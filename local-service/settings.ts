import { daysAgo } from './days';

/** A value as the service writes it into its settings. */
const listed = (value: unknown) => JSON.stringify(value).replaceAll('"', "'");

const pledge = (title: string, ...lines: [p1: string, p2: string, p3: string, sign: string]) => {
  const [p1, p2, p3, sign] = lines;
  return { title, p1, p2, p3, sign };
};

const pledges = (form: string) =>
  JSON.stringify({
    Bengali: pledge(
      'অঙ্গীকার',
      `আমি স্বেচ্ছায় এই ${form} পূরণ করছি।`,
      'উপরের সব তথ্য আমার জানামতে সত্য।',
      'কোনো তথ্য বদলালে আমি জানাব।',
      'স্বাক্ষর',
    ),
    English: pledge(
      'Pledge',
      `I fill in this ${form} of my own free will.`,
      'All that is written above is true to my knowledge.',
      'I will tell when any of it changes.',
      'Signature',
    ),
    Hindi: pledge(
      'संकल्प',
      `मैं यह ${form} अपनी इच्छा से भर रहा हूँ।`,
      'ऊपर लिखी सारी जानकारी मेरे ज्ञान के अनुसार सत्य है।',
      'कोई जानकारी बदलने पर मैं सूचित करूँगा।',
      'हस्ताक्षर',
    ),
  });

/** The service's settings by name: dates, numbers, plain texts and lists. */
export const settings = () => ({
  MASTER_SEARCH_LAST_DATA_REFRESH_DATE: daysAgo(5),
  OBLATE_REGISTER_LAST_DATA_REFRESH_DATE: daysAgo(5),
  DEFAULTER_LAST_DATA_REFRESH_DATE: daysAgo(5),
  PHIL_REPORT_REFRESH_DATE: daysAgo(2),
  ALL_REPORT_REFRESH_DATE: daysAgo(2),
  DEFAULTER_DYNAMICS_START_DATE: daysAgo(365),
  'KX-WORKER-TOUCH-INFO':
    'Mark a member as reached only after you have spoken with him at his home.',

  KXSP_RECV_COUNTRIES: listed(['NEPAL', 'UNITED ARAB EMIRATES']),
  KXNF_ENTRY_START_DATE: daysAgo(30),
  ALLOWED_MAX_DRAFTS: 5,
  KX_ENTRY_ALLOWED_ID_TYPES: listed(['aadhar', 'pan', 'voter', 'passport']),
  KX_ENTRY_SOCIAL_IDENTITY: listed({
    race: ['Bengali', 'Assamese', 'Odia', 'Other'],
    varna: ['Bipra', 'Kshatriya', 'Vaishya', 'Shudra', 'Others'],
    qualification: ['School', 'Graduate', 'Postgraduate'],
    occupation: ['Farming', 'Business', 'Service', 'Homemaker', 'Student'],
  }),
  KX_ENTRY_ALLOWED_ENTRY_FROM_OFFLINE: daysAgo(120),
  KX_ENTRY_DIKSHA_MIN_AGE: 12,
  KX_SANKALPA: pledges('KX'),
  SP_ENTRY_ALLOWED_ID_TYPES: listed(['aadhar', 'pan', 'voter']),
  SP_ENTRY_ALLOWED_ENTRY_FROM_OFFLINE: daysAgo(120),
  SP_ENTRY_DIKSHA_MIN_AGE: 18,
  SP_SANKALPA: pledges('SP'),

  WORKER_PANJA_RECEIVE_SLOT: listed([
    { slot: 'M', time: '9 AM to 12 noon' },
    { slot: 'E', time: '4 PM to 6 PM' },
  ]),
});
