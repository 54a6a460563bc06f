/** Lets the page draw and answer between two pieces of a long work. */
export const souffler = () => new Promise((suite) => setTimeout(suite));

/** Lets what the reader is told show first, before a work that holds the page. */
export const laisserDessiner = () => new Promise<void>((suite) => requestAnimationFrame(() => setTimeout(suite)));
