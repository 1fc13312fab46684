import { build } from 'esbuild';

/** Bundles modules of the app, without its screens, into a script that defines this global. */
export async function bundle(name: string, modules: string[]) {
  const { outputFiles } = await build({
    stdin: {
      contents: modules.map((path) => `export * from '${path}';`).join('\n'),
      resolveDir: '.',
    },
    alias: { '@': './src', 'react-native': 'react-native-web' },
    define: { 'process.env': '{"EXPO_PUBLIC_KX_API_V1":"/api/v1"}', __DEV__: 'false' },
    resolveExtensions: ['.web.ts', '.ts', '.web.js', '.js'],
    bundle: true,
    globalName: name,
    write: false,
  });
  return outputFiles[0].text;
}
