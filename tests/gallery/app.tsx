/** The whole app, for the large print that only the gallery can give. Loading it changes the phone: only its page does. */
export function LApplication() {
  const { App }: typeof import('../../src/shell/App') = require('../../src/shell/App');
  return <App />;
}
