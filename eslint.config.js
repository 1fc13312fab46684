const { defineConfig } = require('eslint/config');
const expo = require('eslint-config-expo/flat');

// Imports point down this list; api, session and common stand on one level.
const layers = [
  ['platform'],
  ['common', 'api', 'session'],
  ['ui'],
  ['shared-views'],
  ['features'],
  ['app'],
];

const oneDoor = {
  group: ['@/features/*/*'],
  message: "A feature's index is its only door.",
};

const layerRules = layers.flatMap((folders, level) =>
  folders.map((folder) => ({
    files: [`src/${folder}/**`],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            oneDoor,
            ...(level < layers.length - 1
              ? [
                  {
                    group: layers
                      .slice(level + 1)
                      .flat()
                      .filter((above) => folder !== 'features' || above !== 'features')
                      .flatMap((above) => [`@/${above}`, `@/${above}/*`]),
                    message: `Imports point down: ${folder} stands below these.`,
                  },
                ]
              : []),
          ],
          paths: level > 2 ? themedParts() : [],
        },
      ],
    },
  })),
);

function themedParts() {
  return [
    {
      name: 'react-native',
      importNames: ['Text', 'TextInput', 'Button', 'Modal', 'Alert', 'FlatList'],
      message: 'Take the themed part from src/ui.',
    },
  ];
}

const tests = {
  files: ['**/*.test.ts', '**/*.test.tsx', 'tests/**', 'e2e/**'],
  rules: { '@typescript-eslint/no-require-imports': 'off', 'import/no-duplicates': 'off' },
};

module.exports = defineConfig([
  { ignores: ['dist*/*', 'android/*', 'ios/*', 'test-results/*'] },
  expo,
  ...layerRules,
  tests,
]);
