export type ColumnType = 'text' | 'real' | 'integer' | 'boolean' | 'json';

/** A data column; its name is also the name of the field on the wire. */
export type ColumnSpec = { readonly name: string; readonly type: ColumnType };

/**
 * The descriptor of one synced table, a constant of the feature that owns it. Table and column
 * names reach SQL only from such constants, never from input.
 */
export type TableSpec = {
  /** The word that names the table in operations and pulled changes ("dose_log"). */
  readonly entity: string;
  readonly table: string;
  readonly idColumn: string;
  /** The id of the one row, in a table that has a single one. */
  readonly onlyId?: string;
  readonly schemaVersion: number;
  /** The data columns in table order, without the id and the three sync columns. */
  readonly columns: readonly ColumnSpec[];
  /**
   * Groups of columns that mean something only together, such as an amount and its unit. They are
   * changed and sent all or none, so that two devices never end with one half from each.
   */
  readonly together?: readonly (readonly string[])[];
};

/** The columns that travel with this one, itself among them. */
export const groupOf = ({ together }: TableSpec, name: string): readonly string[] =>
  together?.find((group) => group.includes(name)) ?? [name];
