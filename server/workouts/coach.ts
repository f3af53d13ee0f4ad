/** The model chooses a day's main moves and says why. All else is the planner's work. */
import { z } from 'zod';
import { type Job, openJobs } from '../ai/jobs';
import { checkText, textRules } from '../ai/texts';
import type { Subject } from '../context';
import { readFields } from '../http/fields';
import { notFound } from '../http/problem';
import { type Move, moveById } from './library';
import { planSession } from './planner';
import { type Brief, briefOf } from './planner/brief';
import { fitSession } from './planner/fit';
import { planJson } from './planner/plan';
import { brokenRules, mostIntermediate, quotasOf } from './planner/rules';
import { CoachRequest, PlanRequest } from './requests';

/**
 * Looser than the 200 characters that the model is told, so a note slightly over is still shown.
 */
const NOTE_MAX_CHARACTERS = 280;

/**
 * Checks the shape only. Whether the ids exist and suit the day is decided in `coached`.
 */
const Answer = z.object({
  light: z.boolean(),
  moves: z.array(z.string()),
  note: z.string().nullable(),
});
type Coached = { plan: ReturnType<typeof planJson>; note: string | null };

/**
 * The quoted words are keys of the JSON built by `questionOf` and `optionOf` and of `Answer`.
 * Rename one there and it must change here too.
 */
const INSTRUCTIONS = `You choose today's strength exercises for somebody, most likely a beginner, who must keep their muscle while losing weight.
Take the "light" option when it is the only one, or when the context shows poor sleep, strong symptoms or much recent training; else take "normal". Say in "light" which you took.
In "moves" give exactly "count" different ids from that option's moves: no more than "most_intermediate" intermediate ones, and from each list in "needs" at least as many as it says. One-sided moves take twice as long, so take few. Warm-up, stretches, order and amounts are added for you.
In "note" tell the person in at most 200 characters why the session suits today.`;

export const coachRoutes: Subject = async (app, context) => {
  const { models, callerOf } = context;
  const jobs = openJobs<Coached>(context, 'coach', { results: 'memory' });
  app.addHook('onClose', async () => jobs.close());

  app.post('/v1/workouts/coach', (request) => {
    const { userId } = callerOf(request);
    // Comes before the body is read, so without consent even a malformed request gets the refusal
    // for consent.
    models.requireConsent(userId, 'coach');
    const asked = readFields(CoachRequest, request.body);
    // Looked up before the limits, so that a repeated request still finds its job when the day's
    // calls are used up.
    const known = jobs.repeated(userId, request);
    if (known) return jobJson(known);
    // The job does nothing, but it gives the reply an id that can be asked for later. "failed" is
    // passed by hand because a job just started may not have ended yet.
    if (models.hindrance(userId, 'coach'))
      return jobJson(
        jobs.start(userId, request, async () => null),
        'failed',
      );
    return jobJson(
      jobs.start(userId, request, async () => {
        // A null answer is handed on as it is, and the job then ends without a plan.
        const answer = await models.ask(userId, 'coach', questionOf(asked));
        return answer && coached(asked, answer);
      }),
    );
  });

  app.get(
    '/v1/workouts/coach/:id',
    { schema: { params: z.object({ id: z.string() }) } },
    (request) => {
      const { userId } = callerOf(request);
      const job = jobs.find(userId, request.params.id);
      if (!job) throw notFound();
      // Asked again here, so withdrawing consent also closes the way to plans already made.
      models.requireConsent(userId, 'coach');
      return jobJson(job);
    },
  );
};

/**
 * The second argument changes only the word in the reply. Plan and note go by the job's own
 * status.
 */
const jobJson = (job: Job<Coached>, status = job.status) => ({
  id: job.id,
  status: status === 'pending' ? 'queued' : status,
  ...(job.status === 'done' ? job.result : { plan: null, note: null }),
});

/**
 * Light wins from either side: a feeling other than "good" makes the day light even if the model
 * says otherwise. With "tired" and `light: false` the brief is still light.
 */
const briefFor = (asked: CoachRequest, light: boolean): Brief =>
  briefOf(PlanRequest.parse({ ...asked, lang: 'en', light: light || asked.feeling !== 'good' }));

const questionOf = (asked: CoachRequest) => {
  const { feeling, minutes, context, lang } = asked;
  // The light option is always offered, the normal one only to somebody who feels good.
  const light = optionOf(briefFor(asked, true));
  const options =
    feeling === 'good' ? { normal: optionOf(briefFor(asked, false)), light } : { light };
  return {
    instructions: `${INSTRUCTIONS}\n${textRules(lang)}`,
    input: { feeling, minutes, context, options },
    answer: Answer,
  };
};

/** The rules in the model's terms, for as many moves as the planner itself would take. */
const optionOf = (brief: Brief) => {
  // Plans a session just to count its main moves; the session itself is thrown away.
  const count = planSession(brief).filter(({ role }) => role === 'main').length;
  return {
    day_type: brief.dayType,
    count,
    most_intermediate: mostIntermediate(brief, count),
    needs: quotasOf(brief, count).map((quota) => ({
      at_least: quota.count,
      of: quota.moves.map(({ id }) => id),
    })),
    moves: brief.allowed.main.map(({ id, level, isOneSided, primaryMuscles }) => ({
      id,
      level,
      one_sided: isOneSided,
      muscles: primaryMuscles,
    })),
  };
};

/** Null when the model's choice breaks a rule. */
const coached = (asked: CoachRequest, answer: z.infer<typeof Answer>): Coached | null => {
  // Built the same way as the option that the model saw, so its choice is measured by the rules it
  // was given.
  const brief = briefFor(asked, answer.light);
  // One unknown id fails the whole answer. Dropping it would leave fewer moves than the day needs.
  const moves = answer.moves.map(moveById);
  if (!moves.every((move): move is Move => move !== undefined)) return null;
  // The rules are applied to the fitted session, not to the bare list of moves.
  const { items } = fitSession(brief, moves);
  if (brokenRules(brief, items).length > 0) return null;
  // Judged in the language of the request. A note that fails becomes null, and the plan stays.
  const note = checkText(answer.note, asked.lang);
  return {
    plan: planJson(brief, items, asked.lang === 'fa' ? 'fa' : 'en', 'ai'),
    // Cut short, it could lose the half that matters.
    note: note && [...note].length <= NOTE_MAX_CHARACTERS ? note : null,
  };
};
