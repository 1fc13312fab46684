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
 * OkHttp retries a request whose connection ends before the answer, a POST too
 * (`RetryAndFollowUpInterceptor`): the service would store it twice. A one-shot body is never retried, so
 * a DELETE gets one, too. But a write would then fail on a connection that the server has closed: many do
 * after 5 idle seconds, and OkHttp looks for it only after 10 (`RealConnection.isHealthy`).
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
const NO_HAND_OVER = `    if (Build.VERSION.SDK_INT in Build.VERSION_CODES.S..Build.VERSION_CODES.TIRAMISU) {
      splashScreen.clearOnExitAnimationListener()
    }
`;

/**
 * `SplashScreenManager.kt` listens for the end of the splash, so Android hands it over to the app. On 12
 * and 13 it then stays for good, or crashes the app, when the user leaves meanwhile (issue 242118185 of
 * Android). Without a listener Android removes it by itself.
 */
function withoutLastingSplash(config) {
  return withMainActivity(config, (mod) => {
    mod.modResults.contents = replaceOnce(mod.modResults.contents, CREATED, CREATED + NO_HAND_OVER);
    return mod;
  });
}

const IS_LIVE = 'itemProvider.canLoadObject(ofClass: PHLivePhoto.self)';
const LIVE_WANTED = 'options.mediaTypes.contains(.livePhotos)';

/** iOS 27.1 crashes when a picked photo is asked whether it is a live one, which nobody wants here. */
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
