import { type ConfigPlugin, withEntitlementsPlist } from 'expo/config-plugins';

/**
 * `expo-notifications` asks Apple for messages from a server, which the app never gets: its reminders are the phone's
 * own. A free Apple account may not ask for them, so it couldn't sign the app. Expo runs the plugins' changes from the
 * last to the first: this one stands before that package's.
 */
const withNoPush: ConfigPlugin = (config) =>
  withEntitlementsPlist(config, (file) => {
    delete file.modResults['aps-environment'];
    return file;
  });

export default withNoPush;
