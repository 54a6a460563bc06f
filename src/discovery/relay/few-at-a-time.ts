/** Asks about every element, never more than so many at once. The answers keep the order of the elements. */
export async function quelquesUnsALaFois<E, R>(
  elements: readonly E[],
  enMemeTemps: number,
  demander: (element: E) => Promise<R>,
): Promise<R[]> {
  const reponses: R[] = [];
  let suivant = 0;
  const travailler = async () => {
    while (suivant < elements.length) {
      const place = suivant++;
      reponses[place] = await demander(elements[place]!);
    }
  };
  await Promise.all(Array.from({ length: enMemeTemps }, travailler));
  return reponses;
}
