const { readdirSync } = require('node:fs');

const { defineConfig } = require('eslint/config');
const expo = require('eslint-config-expo/flat');

/** Imports point down this list. */
const layers = ['app', 'features', 'shared-views', 'ui', 'session', 'api', 'common', 'platform'];
const features = readdirSync('src/features');

const layerZones = layers.slice(1).map((folder, index) => ({
  target: `./src/${folder}`,
  from: layers.slice(0, index + 1).map((above) => `./src/${above}`),
  message: `Imports point down: ${folder} stands below this.`,
}));

const oneDoor = (target, own = []) => ({
  target,
  from: './src/features',
  except: [...own, ...features.map((feature) => `./${feature}/index.tsx`)],
  message: "A feature's index is its only door.",
});

const order = {
  files: ['src/**'],
  ignores: ['**/*.test.ts', '**/*.test.tsx'],
  rules: {
    'import/no-restricted-paths': [
      'error',
      {
        zones: [
          ...layerZones,
          oneDoor('./src/app'),
          ...features.map((feature) => oneDoor(`./src/features/${feature}`, [`./${feature}`])),
        ],
      },
    ],
    'import/no-cycle': ['error', { ignoreExternal: true }],
  },
};

const themedParts = {
  files: ['src/shared-views/**', 'src/features/**', 'src/app/**'],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        name: 'react-native',
        importNames: ['Text', 'TextInput', 'Pressable', 'Button', 'Modal', 'Alert', 'FlatList'],
        message: 'Take the themed part from src/ui.',
      },
    ],
  },
};

/** The React Compiler silently skips code that it can't read, and React then redraws too much. */
const compiled = {
  files: ['src/**'],
  ignores: ['**/*.test.ts', '**/*.test.tsx'],
  rules: {
    'react-hooks/todo': 'error',
    'react-hooks/invariant': 'error',
    'react-hooks/syntax': 'error',
    'react-hooks/unsupported-syntax': 'error',
  },
};

/**
 * Writes that do no harm when they arrive twice, by their names in `URLS`. A write whose address
 * isn't written as `URLS.name` is listed by the name of its function.
 */
const harmlessTwice = `
  saveFcmToken sendLocation loginURL registerNewUser forgotPasswordVerifyCode
  saveManageUserRequest resetUserVerification permissionActiveAndInactive
  addToNewRole removeUsersExistingRole uploadIdentity updateIdentity
  DefaulterUpdateINFOtURL fetchKXNFList rejectKXNFItemURL getInActiveMember
  addTofavouritesInReach deleteFROMfavouritesInReach addItemToDefaluterWishlist
  AddToFavouritesURL deleteFavouriteURL renameWishlist
  pickingsURL saveChangePhildata openSession takeStep
`;

/** Writes whose function is passed to `idempotentWrite` in another place. */
const madeIdempotentElsewhere = `
  submitMergeFC submitMemberPhlData addVisitData updateVisitData SUChekURL SUResetURL
  ReviewUpdatedDataURL addOblateOnline addOblateOffline
  createStagWishlistURL defaulterWishlist viewAssignWishlistURL registerSP sendReply
`;

const names = `${harmlessTwice} ${madeIdempotentElsewhere}`.trim().split(/\s+/);
const known = `/^(${names.join('|')})$/`;

const NEEDS_SIGNAL =
  'Pass a signal on: the read of a `look` or `check` without it would sign the user out.';

/** When an answer gets lost, users send the write again, and it may be stored twice. */
const writes = {
  files: ['src/**'],
  ignores: ['src/api/client.ts', '**/*.test.ts', '**/*.test.tsx'],
  rules: {
    'no-restricted-syntax': [
      'error',
      {
        selector: [
          'CallExpression[callee.name=/^(post|put|patch|delete)(API|Data)$/]',
          `:not([arguments.0.object.name="URLS"][arguments.0.property.name=${known}])`,
          `:not(:matches(FunctionDeclaration, VariableDeclarator)[id.name=${known}] *)`,
          ':not(:has(Property[key.name="onlyReads"]))',
          ':not(CallExpression[callee.name="idempotentWrite"] *)',
        ].join(''),
        message:
          'Make this write through `idempotentWrite`, or name it in `harmlessTwice` (eslint.config.js).',
      },
      {
        selector: [
          'Program:has(CallExpression[callee.name="idempotentWrite"]) ',
          'CallExpression[callee.name=/^get(API|Data|Rows)$/]:not(:has(Property[key.name="signal"]))',
          ':not(CallExpression[callee.name="cachedQuery"] *)',
        ].join(''),
        message: NEEDS_SIGNAL,
      },
      { selector: 'Identifier[name="signal"][optional=true]', message: NEEDS_SIGNAL },
    ],
  },
};

const tests = {
  files: ['**/*.test.ts', '**/*.test.tsx', 'tests/**', 'e2e/**'],
  rules: { '@typescript-eslint/no-require-imports': 'off', 'import/no-duplicates': 'off' },
};

module.exports = defineConfig([
  { ignores: ['dist*/*', 'android/*', 'ios/*', 'test-results/*'] },
  expo,
  order,
  themedParts,
  compiled,
  writes,
  tests,
]);
