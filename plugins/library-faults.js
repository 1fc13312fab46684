const fs = require('node:fs');
const { withDangerousMod, withMainActivity, withMainApplication } = require('expo/config-plugins');

const { replaceOnce } = require('./replace-once');

const BEFORE_IMPORTS = 'import com.facebook.react.PackageList\n';
const IMPORTS = `import com.facebook.react.modules.network.CustomClientBuilder
import com.facebook.react.modules.network.NetworkingModule
import okhttp3.ConnectionPool
import okhttp3.RequestBody
import okhttp3.RequestBody.Companion.toRequestBody
import okio.BufferedSink
`;
const APPLICATION = 'class MainApplication : Application(), ReactApplication {\n';
const ONE_SHOT_BODY = `private class OneShotBody(private val body: RequestBody) : RequestBody() {
  override fun contentType() = body.contentType()

  override fun contentLength() = body.contentLength()

  override fun writeTo(sink: BufferedSink) = body.writeTo(sink)

  override fun isOneShot() = true
}

`;
const REACT_LOADED = '    loadReactNative(this)\n';
const ONE_SHOT_BODIES = `    val connections = ConnectionPool()
    NetworkingModule.setCustomClientBuilder(
      CustomClientBuilder { client ->
        client.connectionPool(connections).addInterceptor { chain ->
          val request = chain.request()
          val body = request.body ?: if (request.method == "DELETE") "".toRequestBody() else null
          if (body != null) connections.evictAll()
          val oneShot = body?.let { OneShotBody(it) }
          chain.proceed(request.newBuilder().method(request.method, oneShot).build())
        }
      }
    )
`;

/**
 * If a connection ends before the answer, OkHttp repeats the request, even a POST
 * (`RetryAndFollowUpInterceptor`): the service would store it twice. A one-shot body is never
 * repeated, so each write gets one, even a DELETE. Each write also closes the idle connections, or
 * it would fail on one that the server has closed: many servers do so after 5 idle seconds, but
 * OkHttp looks only after 10 (`RealConnection.isHealthy`).
 */
function withoutRetriedWrites(config) {
  return withMainApplication(config, (mod) => {
    mod.modResults.contents = [
      [BEFORE_IMPORTS, IMPORTS + BEFORE_IMPORTS],
      [APPLICATION, ONE_SHOT_BODY + APPLICATION],
      [REACT_LOADED, REACT_LOADED + ONE_SHOT_BODIES],
    ].reduce(
      (text, [wanted, replacement]) => replaceOnce(text, wanted, replacement),
      mod.modResults.contents,
    );
    return mod;
  });
}

const CREATED = '    super.onCreate(null)\n';
const REMOVE_SPLASH_LISTENER = `    if (Build.VERSION.SDK_INT in Build.VERSION_CODES.S..Build.VERSION_CODES.TIRAMISU) {
      splashScreen.clearOnExitAnimationListener()
    }
`;

/**
 * `SplashScreenManager.kt` listens for the end of the splash, so Android leaves its removal to the
 * app. On Android 12 and 13 the splash then stays for good, or crashes the app, if the user leaves
 * meanwhile (Android's issue 242118185). Without a listener Android removes it by itself.
 */
function withoutLastingSplash(config) {
  return withMainActivity(config, (mod) => {
    mod.modResults.contents = replaceOnce(
      mod.modResults.contents,
      CREATED,
      CREATED + REMOVE_SPLASH_LISTENER,
    );
    return mod;
  });
}

const IS_LIVE = 'itemProvider.canLoadObject(ofClass: PHLivePhoto.self)';
const LIVE_WANTED = 'options.mediaTypes.contains(.livePhotos)';

/** On iOS 27.1 the app crashes if it asks whether a picked photo is a live one. It needn't know. */
function withPickedPhotos(config) {
  return withDangerousMod(config, [
    'ios',
    (mod) => {
      const file = require.resolve('expo-image-picker/ios/MediaHandler.swift');
      const source = fs.readFileSync(file, 'utf8');
      const asked = replaceOnce(
        source,
        `${IS_LIVE} && ${LIVE_WANTED}`,
        `${LIVE_WANTED} && ${IS_LIVE}`,
      );
      fs.writeFileSync(file, asked);
      return mod;
    },
  ]);
}

module.exports = (config) =>
  [withoutRetriedWrites, withoutLastingSplash, withPickedPhotos].reduce(
    (changed, change) => change(changed),
    config,
  );
