// Reads texts out with Amazon Polly, for any page that loads this script.
import {
  PollyClient,
  StartSpeechSynthesisTaskCommand,
  type StartSpeechSynthesisTaskInput,
  type SynthesizeSpeechInput,
} from '@aws-sdk/client-polly';
import { fromCognitoIdentityPool } from '@aws-sdk/credential-provider-cognito-identity';
import { getSynthesizeSpeechUrl } from '@aws-sdk/polly-request-presigner';
import { environment } from '@/environments/environment';
import { pollyLanguages } from './languages';

function clientOf(region: string, identityPoolId: string): PollyClient {
  const credentials = fromCognitoIdentityPool({ identityPoolId, clientConfig: { region } });
  return new PollyClient({ region, credentials });
}

/** While an address is being signed, its client sends nothing: tasks have a client of their own. */
let clients: Record<'addresses' | 'tasks', PollyClient>;

/** Turns to another region and identity pool from the next call on. */
function initPolly(region: string, identityPoolId: string): void {
  clients = {
    addresses: clientOf(region, identityPoolId),
    tasks: clientOf(region, identityPoolId),
  };
}

/** "English (Indian) (en-IN)" is en-IN. */
const languageCodeOf = (label: string): string =>
  (label.trim().split(' ').at(-1) ?? '').replace('(', '').replace(')', '').trim();

/**
 * Gives an address that answers with the spoken text for an hour or, with a bucket, the name of the
 * file that the service writes there. Gives the error itself when that fails.
 */
async function speakText(
  sampleRate: string | number | undefined,
  voiceId: string,
  outputFormat: string,
  engine: string | undefined,
  language: string | undefined,
  text: string,
  bucketName?: string,
  keyPrefix?: string,
  textType = 'text',
): Promise<unknown> {
  const rate = String(sampleRate ?? '');
  const code = languageCodeOf(language ?? '');
  const parameters = {
    Text: text,
    TextType: textType,
    VoiceId: voiceId,
    OutputFormat: outputFormat,
    ...(rate && rate !== '0' && { SampleRate: rate }),
    ...(engine && { Engine: engine }),
    ...(code && { LanguageCode: code }),
  } as SynthesizeSpeechInput;
  console.log(code);
  console.log(parameters);
  try {
    return await (bucketName
      ? startTask({
          ...parameters,
          OutputS3BucketName: bucketName,
          ...(keyPrefix && { OutputS3KeyPrefix: keyPrefix }),
        })
      : getSynthesizeSpeechUrl({
          client: clients.addresses,
          params: parameters,
          options: { expiresIn: 3600 },
        }));
  } catch (error) {
    console.log('Error', error);
    const result = document.getElementById('result');
    if (result) result.textContent = String(error);
    return error;
  }
}

async function startTask(input: StartSpeechSynthesisTaskInput): Promise<string> {
  const answer = await clients.tasks.send(new StartSpeechSynthesisTaskCommand(input));
  const { TaskId, OutputFormat } = answer.SynthesisTask ?? {};
  const isStarted = answer.$metadata.httpStatusCode === 200 && TaskId;
  const file = isStarted
    ? [input.OutputS3KeyPrefix, TaskId, OutputFormat].filter(Boolean).join('.')
    : '';
  console.log(answer, file);
  return file;
}

initPolly(environment.speech.region, environment.speech.identityPoolId);
Object.assign(window, { initPolly, speakText, pollyLanguages });
