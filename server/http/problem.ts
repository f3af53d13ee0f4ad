/**
 * A refusal that the caller is told: the title is a text key that the application can show, the
 * params fill its placeholders. Thrown anywhere below a route.
 */
export class Problem extends Error {
  override name = 'Problem';
  readonly status: number;
  readonly title: string;
  readonly params: Readonly<Record<string, string | number>>;
  readonly headers: Readonly<Record<string, string>>;
  constructor(
    status: number,
    title: string,
    params: Readonly<Record<string, string | number>> = {},
    headers: Readonly<Record<string, string>> = {},
  ) {
    super(title);
    this.status = status;
    this.title = title;
    this.params = params;
    this.headers = headers;
  }
}

export const invalidRequest = (detail: string): Problem =>
  new Problem(400, 'errors.validation', { detail });

export const notFound = (): Problem => new Problem(404, 'errors.validation');
