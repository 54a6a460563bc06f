import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins';

const { ensureToolsAvailable, getMainApplicationOrThrow } = AndroidConfig.Manifest;

/** Where Google's libraries look up who takes their reports. */
const WAY_OUT = 'com.google.android.datatransport.runtime.backends.TransportBackendDiscovery';

/**
 * What reads barcodes and printed texts would tell Google of the phone's model and of its own use. Without a way out
 * it drops these reports, and reads all the same.
 */
const withNoReports: ConfigPlugin = (config) =>
  withAndroidManifest(config, (file) => {
    const application = getMainApplicationOrThrow(ensureToolsAvailable(file.modResults));
    const others = application.service?.filter(({ $ }) => $['android:name'] !== WAY_OUT) ?? [];
    const removed = { 'android:name': WAY_OUT, 'tools:node': 'remove' };
    application.service = [...others, { $: removed }];
    return file;
  });

export default withNoReports;
