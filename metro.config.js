const { getDefaultConfig } = require('expo/metro-config');
const http = require('node:http');
const path = require('node:path');

const config = getDefaultConfig(__dirname);

// Settings are written into the transformed files, so a changed setting needs a cache of its own.
config.cacheVersion = JSON.stringify(
  Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')),
);

// A module is read at its first use, so that more features don't slow the start.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// While developing, the page comes from Metro and its requests go on to the local service.
const port = process.env.KX_SERVICE_PORT;
config.server.enhanceMiddleware = (metro) => (request, response, next) => {
  if (!port || !request.url.startsWith('/api/')) return metro(request, response, next);
  const { method, url, headers } = request;
  const forwarded = http.request({ port, method, path: url, headers }, (answer) => {
    response.writeHead(answer.statusCode, answer.headers);
    answer.pipe(response);
  });
  forwarded.on('error', () => response.destroy());
  return request.pipe(forwarded);
};

const replaced = {
  // The library hides a browser's covered screen with `display: none`. A long list on such a screen
  // measures 0 high, draws all of its rows, and loads every further page.
  'web react-native-screens': path.resolve('src/platform/screens'),
};
// `npm run bench` measures the lists alone, in a build that starts them instead of the app.
if (process.env.KX_BENCH) replaced['web @/app/start'] = path.resolve('bench/lists');

config.resolver.resolveRequest = (context, name, platform) =>
  context.resolveRequest(context, replaced[`${platform} ${name}`] ?? name, platform);

module.exports = config;
