/** Runs what it is given one after another, in the order asked, whether or not the one before succeeded. */
export function file(): <T>(faire: () => Promise<T>) => Promise<T> {
  let derniere: Promise<unknown> = Promise.resolve();
  return (faire) => {
    const suivante = derniere.then(faire, faire);
    derniere = suivante;
    return suivante;
  };
}
