/** Can be called, built and read at any depth, and does nothing. */
const INERTE: unknown = new Proxy(class {}, {
  get: (_, cle) => (cle === Symbol.toPrimitive ? () => 1 : cle === 'then' ? undefined : INERTE),
  apply: () => INERTE,
  construct: () => INERTE as object,
});

/** In place of a drawing library, for a test that loads screens without drawing them. */
export function moduleInerte(): object {
  return new Proxy({}, { has: () => true, get: (_, cle) => (cle === 'then' ? undefined : INERTE) });
}
