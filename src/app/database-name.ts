export const DATABASE_NAME = 'gelto.db';
