import config from '../playwright.config';

/** The browser of every test with some arguments more: `test.use` replaces the launch options whole. */
export function browserWith(...more: string[]) {
  const common = config.use!.launchOptions!;
  return { ...common, args: [...common.args!, ...more] };
}
