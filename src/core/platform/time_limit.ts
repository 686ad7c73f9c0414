/** Fails like a request that timed out when the work takes longer; the work itself goes on. */
export function withTimeLimit<Result>(work: Promise<Result>, milliseconds: number): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_, reject) => {
    const late = () => reject(new DOMException('The time limit has passed', 'TimeoutError'));
    timer = setTimeout(late, milliseconds);
  });
  return Promise.race([work, limit]).finally(() => clearTimeout(timer));
}
