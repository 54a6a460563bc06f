import { AndroidConfig, type ConfigPlugin, withAndroidStyles } from 'expo/config-plugins';

const { Styles } = AndroidConfig;

/**
 * Since Android 15 a text counts the ink of its letters in its width. React Native measures without it: a short label
 * would find its own place too narrow, and send its last letter to a line that nobody sees.
 */
const withWholeLabels: ConfigPlugin = (config) =>
  withAndroidStyles(config, (file) => {
    const parent = Styles.getAppThemeGroup();
    const item = { name: 'android:useBoundsForWidth', value: 'false', targetApi: '35' };
    Styles.assignStylesValue(file.modResults, { add: true, parent, ...item });
    return file;
  });

export default withWholeLabels;
