import {
  AndroidConfig,
  type ConfigPlugin,
  withAndroidColors,
  withAndroidColorsNight,
  withAndroidStyles,
} from 'expo/config-plugins';

const { Colors, Styles } = AndroidConfig;
const name = 'colorAccent';

/** The text cursor and Android's dialogs for days and hours take this colour of the theme: teal unless it is set. */
const withAccent: ConfigPlugin<{ day: string; night: string }> = (config, { day, night }) => {
  const byDay = withAndroidColors(config, (file) => {
    Colors.assignColorValue(file.modResults, { name, value: day });
    return file;
  });
  const byNight = withAndroidColorsNight(byDay, (file) => {
    Colors.assignColorValue(file.modResults, { name, value: night });
    return file;
  });
  return withAndroidStyles(byNight, (file) => {
    const parent = Styles.getAppThemeGroup();
    Styles.assignStylesValue(file.modResults, { add: true, parent, name, value: `@color/${name}` });
    return file;
  });
};

export default withAccent;
