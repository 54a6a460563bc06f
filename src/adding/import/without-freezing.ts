/** Milliseconds of work before the page may draw again. */
const D_UN_TRAIT = 12;

/** Does long work bit by bit. `avancer` is told how much of it is done, from 0 to 1. */
export async function sansFiger<T>(travail: Generator<number, T, void>, avancer: (part: number) => void): Promise<T> {
  let pause = performance.now() + D_UN_TRAIT;
  let pas = travail.next();
  while (!pas.done) {
    if (performance.now() >= pause) {
      avancer(pas.value);
      await new Promise((suite) => setTimeout(suite));
      pause = performance.now() + D_UN_TRAIT;
    }
    pas = travail.next();
  }
  return pas.value;
}
