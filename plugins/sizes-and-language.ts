import {
  AndroidConfig,
  CodeGenerator,
  type ConfigPlugin,
  withAndroidManifest,
  withMainActivity,
} from 'expo/config-plugins';

/** What Android would otherwise close the screen for, and with it a note that is being written. */
const TAKEN_IN_STRIDE = ['fontScale', 'fontWeightAdjustment', 'density', 'locale', 'layoutDirection'];

/**
 * React Native lays everything out again by itself, but from the application's resources, when only the activity's
 * are sure to be up to date. And it tells the scripts of a text size when the app is next resumed, which never comes
 * after the quick settings: they don't pause it.
 *
 * On a dark phone the app may be light. What lies under the three buttons of the navigation bar then has to follow, and
 * only does so since Android 10: before, its colour would stay, and dark buttons would vanish on it.
 */
const FOLLOW = `  @Suppress("DEPRECATION")
  override fun onConfigurationChanged(newConfig: android.content.res.Configuration) {
    val sizes = android.content.res.Configuration(application.resources.configuration)
    sizes.fontScale = newConfig.fontScale
    sizes.densityDpi = newConfig.densityDpi
    application.resources.updateConfiguration(sizes, null)
    super.onConfigurationChanged(newConfig)
    val deviceInfo = reactHost?.currentReactContext?.getNativeModule("DeviceInfo")
    (deviceInfo as? com.facebook.react.bridge.LifecycleEventListener)?.onHostResume()
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.Q) {
      val night = resources.configuration.uiMode and android.content.res.Configuration.UI_MODE_NIGHT_MASK
      androidx.core.view.WindowInsetsControllerCompat(window, window.decorView).isAppearanceLightNavigationBars =
        night != android.content.res.Configuration.UI_MODE_NIGHT_YES
    }
  }`;

/** The reader may enlarge the phone's texts, or change its language, in the middle of a sentence. */
const withSizesAndLanguage: ConfigPlugin = (config) => {
  const goingOn = withAndroidManifest(config, (manifest) => {
    const { $: activity } = AndroidConfig.Manifest.getMainActivityOrThrow(manifest.modResults);
    const already = activity['android:configChanges']?.split('|') ?? [];
    activity['android:configChanges'] = [...new Set([...already, ...TAKEN_IN_STRIDE])].join('|');
    return manifest;
  });
  return withMainActivity(goingOn, (activity) => {
    // Takes the place of what an earlier version of this plugin wrote there, and throws when it finds no class.
    activity.modResults.contents = CodeGenerator.mergeContents({
      src: activity.modResults.contents,
      newSrc: FOLLOW,
      tag: 'sizes-and-language',
      anchor: /^class MainActivity : ReactActivity\(\) \{$/,
      offset: 1,
      comment: '  //',
    }).contents;
    return activity;
  });
};

export default withSizesAndLanguage;
