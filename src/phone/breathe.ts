/** Lets the page draw and answer between two pieces of a long work. */
export const souffler = () => new Promise((suite) => setTimeout(suite));
